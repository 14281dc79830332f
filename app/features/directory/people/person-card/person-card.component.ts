import { Component, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { singleRecord } from '@app/data/loading/records';
import {
  People,
  SocialInfo,
  type Person,
  type SocialInfoRecord,
} from '@app/data/people/people.models';
import { OwnPersonService } from '@app/features/account/profile';
import { $txDocument, type Document } from '@app/features/agenda/documents/documents.models';
import { Chat } from '@app/features/social/chat/chat.models';
import '@app/features/social/meetings';
import { $txMeetingsLocations } from '@app/features/social/meetings/meetings.models';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../person-head/person-head.component';
import type { PersonActions } from '../person-head/person-head.component';
import './person-sections.components';
import template from './person-card.component.html';
import style from './person-card.component.css';

/** One person: who they are, what they do at the event, and a chat or a meeting with them. */
@Component({ selector: 'txPersonCard', require: { txApp: '^^txApp' }, template, style })
export class PersonCardComponent implements PersonActions {
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  /** The new chat is on its way. */
  chat_pending = false;

  private readonly $state = inject('$state');
  private readonly Chat = inject(Chat);
  private readonly documents = inject($txDocument).cache;
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject('$txPeopleService');
  private readonly life = lifetime();
  private readonly meetingPlaces = inject($txMeetingsLocations).cache;
  private readonly meetings = inject('$txMeetingsNotifications');
  private readonly meetingsRoutes = inject('MeetingsRoutes');
  private readonly navigation = inject('$txNavigation');
  private readonly own = inject(OwnPersonService);
  private readonly routes = inject('PeopleRoutes');
  private readonly sidebar = inject(SidebarRightService);
  private readonly social = inject(SocialInfo).cache;
  private readonly token = inject('$txAuthToken');

  /** The digits at the start of the address's last part. */
  readonly personId = parseInt(inject('$uiRouterGlobals').params['personId'] as string, 10);
  readonly records = singleRecord(People, this.personId, {
    visibility: (app) => this.fetcher.fetchPeopleVisibility(app),
    // Most events open with everybody's links.
    social: async (app) => {
      if (this.social.query().length === 0) await this.fetcher.fetchSocialInfo(app);
    },
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  getApp(): App | undefined {
    return this.txApp.getApp();
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getPerson(): Person | undefined {
    return this.records.record;
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  isLoggedInUser(): boolean {
    return this.isAuthenticated() && this.token.getPerson()?.id === this.personId;
  }

  isPersonChatEnabled(): boolean {
    return !!this.getPerson()?.chat_enabled;
  }

  isChatEnabled(): boolean {
    return !!this.getApp()?.can_chat && this.isPersonChatEnabled() && !this.isLoggedInUser();
  }

  getPersonSocialMedia(): readonly SocialInfoRecord[] {
    return this.social.query({ profile: this.personId });
  }

  getPersonDocuments(): readonly number[] | undefined {
    return this.getPerson()?.documents;
  }

  getDocuments(): readonly Document[] {
    return this.documents.query(this.getPersonDocuments() ?? []);
  }

  async startChat(): Promise<void> {
    if (!this.isAuthenticated()) {
      void this.sidebar.open();
      return;
    }
    if (this.chat_pending) return;
    this.chat_pending = true;
    const app = this.getAppUrl();
    try {
      const me = await this.own.ready();
      if (me) {
        const chat = await new this.Chat({ app, peers: [this.personId, me.id] }).$save();
        this.Chat.cache.push(chat, app);
        if (await this.life.stays()) {
          void this.$state.go(this.routes.CHAT, { chatId: chat.id, senderId: this.personId });
        }
      }
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.chat_pending = false;
  }

  scheduleMeetingEnabled(): boolean {
    return (
      !!this.getApp()?.meetings_enabled &&
      this.meetingPlaces.query().length > 0 &&
      !!this.getPerson()?.meetings_can_be_invited &&
      !this.isLoggedInUser()
    );
  }

  onClickScheduleMeeting(): void {
    if (this.meetings.isSchedulingDisabled()) void this.meetings.sendSchedulingDisabledDialog();
    else {
      const { MEETINGS_SCHEDULE_PEOPLE } = this.meetingsRoutes;
      void this.$state.go(MEETINGS_SCHEDULE_PEOPLE, { personId: this.personId });
    }
  }
}
