import { Component, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { singleRecord } from '@app/data/loading/records';
import { NotesService } from '@app/features/social/notes';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { PersonalAgendaService } from '../personal-agenda.service';
import { Session } from '../sessions.models';
import './session-actions.components';
import type { SessionAction } from './session-actions.components';
import './session-cover.component';
import './session-sections.components';
import './session-speakers.component';
import template from './session-page.component.html';
import style from './session-page.component.css';

/** One session, with all that belongs to it. Its parts read everything from here. */
@Component({ selector: 'txAgendaSession', require: { txApp: '^^txApp' }, template, style })
export class SessionPageComponent {
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  updating_personal_agenda = false;

  private readonly $state = inject('$state');
  private readonly agenda = inject(PersonalAgendaService);
  private readonly failures = inject('$txFailures');
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly notes = inject(NotesService);
  private readonly questionsRoutes = inject('QandaRoutes');
  private readonly sidebar = inject(SidebarRightService);
  private readonly surveyRoutes = inject('SurveyRoutes');
  private readonly token = inject('$txAuthToken');
  private isOpeningNotes = false;

  /** The digits at the start of the address's last part. */
  readonly sessionId = parseInt(inject('$uiRouterGlobals').params['sessionId'] as string, 10);
  readonly records = singleRecord(Session, this.sessionId);

  readonly actions: readonly SessionAction[] = [
    {
      text: 'AGENDA_SESSION_HEADER_QANDA',
      icon: () => 'help',
      isShown: () => this.hasQandaLink(),
      run: () => this.openQanda(),
    },
    {
      text: 'AGENDA_SESSION_HEADER_POLL',
      english: 'Live Polling',
      icon: () => 'poll',
      isShown: () => this.hasLivePollingLink(),
      run: () => this.openLivePoll(),
    },
    {
      text: 'AGENDA_SESSION_HEADER_FEEDBACK',
      icon: () => 'feedback',
      isShown: () => this.hasFeedbackLink(),
      run: () => this.openFeedback(),
    },
    {
      text: 'AGENDA_SESSION_MAKE_NOTES_CAPS',
      icon: () => 'note',
      isLoading: () => this.isOpeningNotes,
      run: () => void this.openNotes(),
    },
    {
      text: 'AGENDA_SESSION_MY_AGENDA_CAPS',
      icon: () => this.getMyAgendaIcon(),
      isPressed: () => this.isInPersonalAgenda(),
      isLoading: () => this.updating_personal_agenda,
      run: () => this.togglePersonalAgenda(),
    },
  ];

  $onInit(): void {
    this.navigation.stamp();
  }

  getSession(): Session | undefined {
    return this.records.record;
  }

  getApp(): App | undefined {
    return this.txApp.getApp();
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  isInPersonalAgenda(): boolean {
    return this.isAuthenticated() && this.agenda.isInPersonalAgenda(this.sessionId);
  }

  getMyAgendaIcon(): string {
    return this.isInPersonalAgenda() ? 'event' : 'tx_event_add';
  }

  hasQandaLink(): boolean {
    return !!this.getSession()?.qanda;
  }

  hasLivePollingLink(): boolean {
    return !!this.getSession()?.livepoll;
  }

  hasFeedbackLink(): boolean {
    return !!this.getSession()?.survey;
  }

  openQanda(): void {
    void this.$state.go(this.questionsRoutes.QANDA, { qandaId: this.getSession()!.qanda });
  }

  openLivePoll(): void {
    void this.$state.go(this.surveyRoutes.LIVE_POLLING, {
      livePollGroupId: this.getSession()!.livepoll,
    });
  }

  openFeedback(): void {
    const { id: sessionId, survey: pollGroupId } = this.getSession()!;
    void this.$state.go(this.surveyRoutes.SURVEY_MODULE_POLL_GROUP, {
      pollGroupId,
      sessionId,
      contentType: 'session',
    });
  }

  togglePersonalAgenda(): void {
    if (!this.isAuthenticated()) {
      void this.sidebar.open();
      return;
    }
    if (this.updating_personal_agenda) return;
    this.updating_personal_agenda = true;
    this.agenda
      .togglePersonalAgenda(this.sessionId)
      .catch((failure: unknown) => this.failures.tell(failure))
      .finally(() => (this.updating_personal_agenda = false));
  }

  /** Leads to the attendee's note on this session, which is made when there is none. */
  async openNotes(): Promise<void> {
    if (!this.isAuthenticated()) {
      void this.sidebar.open();
      return;
    }
    if (this.isOpeningNotes) return;
    this.isOpeningNotes = true;
    try {
      const app = this.txApp.getUrlName();
      const { id: noteId } = await this.notes.openForSession(app, this.getSession()!);
      if (await this.life.stays()) void this.$state.go('app.note', { noteId });
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.isOpeningNotes = false;
  }
}
