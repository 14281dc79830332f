import { Component, inject } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import { ContainerService } from '@app/shell/container/container.service';
import { SidebarRightService } from '../drawers/sidebars';
import { Screens } from '../screens';
import type { Shell } from '../shell';

interface SidebarRightItem {
  icon: string;
  text: TranslationKey;
  /** The row's class is "tx-right-sidebar-" and this. */
  class_name: string;
  /** Runs on each digest. */
  ngIf?: () => boolean;
  ngClick: () => void;
}

/** The attendee's own screens, as far as the event has them. */
@Component({
  selector: 'txSidebarRightItems',
  require: { txApp: '^txApp' },
  template: `
    <ul>
      <li ng-repeat="item in $ctrl.items track by item.text" ng-if="!item.ngIf || item.ngIf()">
        <button
          class="tx-row tx-right-sidebar-{{ item.class_name }}"
          type="button"
          ng-click="$ctrl.choose(item)"
        >
          <tx-icon name="{{ item.icon }}"></tx-icon>
          <span translate="{{ item.text }}"></span>
        </button>
      </li>
    </ul>
  `,
})
export class SidebarRightItemsComponent {
  txApp!: Shell;
  private readonly $state = inject('$state');
  private readonly container = inject(ContainerService);
  private readonly drawer = inject(SidebarRightService);
  private readonly login = inject('$txAuthToken');
  private readonly sessions = inject('Session').cache;
  private readonly responses = inject('PollResponse').cache;
  private readonly meetingPlaces = inject('$txMeetingsLocations').cache;

  readonly items: SidebarRightItem[] = [
    {
      text: 'APP_SIDEBAR_RIGHT_VIEW_ALERTS',
      icon: 'error_outline',
      class_name: 'alerts',
      ngClick: () => this.go(Screens.alerts),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_MY_PROFILE',
      icon: 'account_circle',
      class_name: 'profile',
      ngIf: () => this.isSignedIn(),
      ngClick: () => this.go(Screens.profile),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_PERSONAL_SCHEDULE',
      icon: 'event',
      class_name: 'schedule',
      ngIf: () => this.isSignedIn() && this.sessions.query().length > 0,
      ngClick: () => this.go(Screens.schedule),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_NOTES',
      icon: 'event_note',
      class_name: 'notes',
      ngIf: () => this.isSignedIn(),
      ngClick: () => this.go(Screens.notes),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_MY_CHATS',
      icon: 'forum',
      class_name: 'chat',
      ngIf: () =>
        this.isSignedIn() &&
        !!this.txApp.getApp()?.can_chat &&
        !!this.login.getPerson()?.chat_enabled,
      ngClick: () => this.go(Screens.chats),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_MY_MEETINGS',
      icon: 'perm_contact_calendar',
      class_name: 'meetings',
      ngIf: () =>
        this.isSignedIn() &&
        !!this.txApp.getApp()?.meetings_enabled &&
        this.meetingPlaces.query().length > 0,
      ngClick: () => this.go(Screens.meetings),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_MY_SURVEYS',
      icon: 'forum',
      class_name: 'surveys',
      ngIf: () => this.isSignedIn() && this.responses.query().some(this.isMine),
      ngClick: () => this.go(Screens.surveys),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_CONTAINER',
      icon: 'apps',
      class_name: 'container',
      ngIf: () => this.container.isContainerApp(),
      ngClick: () => this.leaveEvent(),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_CHANGE_LANGUAGE',
      icon: 'public',
      class_name: 'language',
      ngIf: () => (this.txApp.getApp()?.languages.length ?? 0) > 1,
      ngClick: () => this.go(Screens.languages),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_LOGIN',
      icon: 'account_circle',
      class_name: 'login',
      ngIf: () => !this.isSignedIn(),
      ngClick: () => this.txApp.login(),
    },
    {
      text: 'APP_SIDEBAR_RIGHT_LOGOUT',
      icon: 'exit_to_app',
      class_name: 'log-out',
      ngIf: () => this.isSignedIn(),
      ngClick: () => this.txApp.logout(),
    },
  ];

  choose(item: SidebarRightItem): void {
    // Its screen may be on show already: then nothing else closes this menu.
    void this.drawer.close();
    item.ngClick();
  }

  private leaveEvent(): void {
    this.container.resetApp();
    this.go(Screens.container);
  }

  private go(state: string): void {
    void this.$state.go(state);
  }

  private isSignedIn(): boolean {
    return this.login.isAuthenticated();
  }

  private readonly isMine = ({ person }: { person: number | null }): boolean =>
    person !== null && person === this.login.getPerson()?.id;
}
