import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant, type Services } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    SurveyRoutes: typeof SurveyRoutes;
  }
}

export const SurveyRoutes = constant('SurveyRoutes', {
  LIVE_POLLING: 'app.live-polling',
  SURVEY_MODULE: moduleState('survey').name,
  SURVEY_MODULE_POLL_GROUP: 'app.module-survey-poll',
  SURVEY_MODULE_COMPLETE: 'app.module-survey-complete',
  SURVEY_PERSONAL: 'app.survey',
});

const lazyLoad = () => import('./screens');

const param = (name: string, read = (value: string | null) => value as unknown) => [
  '$transition$',
  (to: Transition) => read(to.params()[name] as string | null),
];
const asNumber = (value: string | null) => parseInt(value!, 10) || undefined;
/** A survey that is opened from this one is about nothing of this one's. */
const OWN = { value: null, inherit: false };

const back = [
  '$txNavigation',
  (navigation: Services['$txNavigation']) => () => void navigation.back(),
];

export const surveysStates: Ng1StateDeclaration[] = [
  { ...moduleState('survey'), component: 'txSurveyModule', lazyLoad },
  {
    name: SurveyRoutes.SURVEY_MODULE_POLL_GROUP,
    url: '/poll/:pollGroupId?sessionId&contentType',
    component: 'txPollGroup',
    lazyLoad,
    // What the answers are about: "back" and a reload know no more than the address.
    params: { sessionId: OWN, contentType: OWN },
    resolve: {
      pollGroupId: param('pollGroupId', asNumber),
      objectId: param('sessionId', asNumber),
      contentType: param('contentType'),
      onExit: back,
    },
  },
  {
    name: SurveyRoutes.SURVEY_MODULE_COMPLETE,
    url: '/poll-complete?message',
    component: 'txPollComplete',
    lazyLoad,
    // What the last answer has started: no part of its address.
    params: { onContinue: null },
    resolve: {
      message: param('message'),
      onContinue: [
        '$transition$',
        '$txNavigation',
        (to: Transition, navigation: Services['$txNavigation']) => () => {
          navigation.back();
          const next = to.params()['onContinue'] as (() => void) | null;
          // One screen after the other: "back" leads to the one between.
          const back = to.router.globals.transition;
          if (next) void back?.promise.then(next, next);
        },
      ],
    },
  },
  {
    name: SurveyRoutes.SURVEY_PERSONAL,
    url: '/survey/personal',
    component: 'txSurveyPersonal',
    lazyLoad,
  },
];
