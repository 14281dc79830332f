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
  { ...moduleState('livestream'), title: 'Live streams' },
  { name: 'app.stream', url: '/stream/:streamId', title: 'Live stream' },
  { name: 'app.session', url: '/session/:sessionId', title: 'Session' },
  { name: 'app.chat', url: '/chat/:chatId?senderId', title: 'Chat' },
  { name: 'app.chats', url: '/chats', title: 'Chats' },
  { name: 'app.meetings', url: '/meetings', title: 'Meetings' },
  { name: 'app.user.alerts', url: '/alerts', title: 'Alerts' },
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
