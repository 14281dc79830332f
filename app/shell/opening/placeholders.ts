import type { StateProvider } from '@uirouter/angularjs';
import { Component, inject } from '@app/kit';
import { moduleState } from '../modules/module-types';

interface Placeholder {
  name: string;
  url: string;
  title: string;
}

/**
 * Screens that are named by links, menus and actions but not built yet. Whoever builds one deletes its row.
 */
const PLACEHOLDERS: readonly Placeholder[] = [
  { ...moduleState('feed'), title: 'Activity feed' },
  { ...moduleState('socialmedia'), title: 'Social media' },
  { ...moduleState('people'), title: 'People' },
  { ...moduleState('companies'), title: 'Companies' },
  { ...moduleState('infobooth'), title: 'Info booths' },
  { ...moduleState('qanda'), title: 'Questions' },
  { ...moduleState('survey'), title: 'Surveys' },
  { ...moduleState('livepolling'), title: 'Live polling' },
  { ...moduleState('challenge'), title: 'Challenges' },
  { ...moduleState('livestream'), title: 'Live streams' },
  { name: 'app.stream', url: '/stream/:streamId', title: 'Live stream' },
  { name: 'app.session', url: '/session/:sessionId', title: 'Session' },
  { name: 'app.person', url: '/people/:personId', title: 'Person' },
  { name: 'app.company', url: '/company/:companyId', title: 'Company' },
  { name: 'app.infobooth', url: '/infobooth/:infoboothId', title: 'Info booth' },
  {
    name: 'app.module-survey-poll',
    url: '/poll/:pollGroupId?sessionId&contentType',
    title: 'Survey',
  },
  { name: 'app.live-polling', url: '/live-polling/:livePollGroupId', title: 'Live poll' },
  { name: 'app.survey', url: '/survey/personal', title: 'My surveys' },
  { name: 'app.qanda', url: '/qanda/:qandaId', title: 'Questions' },
  { name: 'app.challenge', url: '/challenge/:challengeId', title: 'Challenge' },
  { name: 'app.feedpost', url: '/post/:postId', title: 'Post' },
  { name: 'app.chat', url: '/chat/:chatId?senderId', title: 'Chat' },
  { name: 'app.chats', url: '/chats', title: 'Chats' },
  { name: 'app.meetings', url: '/meetings', title: 'Meetings' },
  { name: 'app.note', url: '/note?noteId', title: 'Note' },
  { name: 'app.user.alerts', url: '/alerts', title: 'Alerts' },
  { name: 'app.user.notes', url: '/notes', title: 'Notes' },
  { name: 'app.user.whosattending', url: '/whosattending', title: "Who's attending" },
];

export function registerPlaceholders(states: StateProvider): void {
  for (const { name, url, title } of PLACEHOLDERS) {
    states.state({ name, url, component: 'txPlaceholder', resolve: { title: () => title } });
  }
}

@Component({
  selector: 'txPlaceholder',
  inputs: { title: '<' },
  template: `
    <section class="tx-empty">
      <h1>{{ $ctrl.title }}</h1>
      <p>This part of the app is not there yet.</p>
      <button class="tx-button" type="button" ng-click="$ctrl.navigation.back()">Back</button>
    </section>
  `,
})
export class PlaceholderComponent {
  title!: string;
  readonly navigation = inject('$txNavigation');

  $onInit(): void {
    this.navigation.stamp();
  }
}
