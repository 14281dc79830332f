import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { offerToKeepPlaying } from '@app/features/agenda/live-stream/live-stream.routes';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    AgendaRoutes: typeof AgendaRoutes;
  }
}

export const AgendaRoutes = constant('AgendaRoutes', {
  PERSONAL_AGENDA: 'app.user.personal',
  AGENDA_MODULE: moduleState('agenda').name,
  AGENDA_MODULE_LIST: 'app.modules.agenda.list',
  SESSION: 'app.session',
});

const loadScreens = () => import('./screens');

/** The list rewrites these itself, and each visit starts without those of the last one. */
const OWN = { dynamic: true, inherit: false };
/** An empty list stands for itself: it is not written into the address. */
const ids = () => ({ ...OWN, array: true, value: [], squash: true });

export const agendaStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('agenda'),
    component: 'txAgendaModule',
    redirectTo: AgendaRoutes.AGENDA_MODULE_LIST,
    lazyLoad: loadScreens,
  },
  {
    name: AgendaRoutes.AGENDA_MODULE_LIST,
    url: '/list?{tracksOpen:bool}&filterMode&filters&locations',
    component: 'txAgendaModuleList',
    params: { tracksOpen: OWN, filterMode: OWN, filters: ids(), locations: ids() },
  },
  {
    name: AgendaRoutes.SESSION,
    url: '/session/:sessionId',
    component: 'txAgendaSession',
    // Apart from the others: a list shows without what a session's page needs.
    lazyLoad: () => import('./session-page/session-page.component'),
    onExit: offerToKeepPlaying,
  },
  {
    name: AgendaRoutes.PERSONAL_AGENDA,
    url: '/personal-agenda',
    component: 'txPersonalAgenda',
    data: { userOnly: true, name: 'Personal Agenda' },
    lazyLoad: loadScreens,
  },
];
