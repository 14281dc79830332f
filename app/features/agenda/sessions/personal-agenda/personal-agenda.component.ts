import { Component, inject, lifetime } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { startsOn } from '../agenda-days';
import { PersonalAgendaIcalService } from '../calendar-export/personal-agenda-ical.service';
import { followFreePlaces, FreePlacesService } from '../free-places.service';
import { KeptDay } from '../kept-day';
import { PersonalAgendaService } from '../personal-agenda.service';
import type { Session } from '../sessions.models';
import template from './personal-agenda.component.html';

/** The sessions that the attendee follows, one day at a time. */
@Component({ selector: 'txPersonalAgenda', require: { txApp: '^^txApp' }, template })
export class PersonalAgendaComponent {
  txApp!: AppComponent;
  sessions: readonly Session[] = [];
  /** The sessions of the selected day. */
  sessionsOfDay: readonly Session[] = [];

  private readonly agenda = inject(PersonalAgendaService);
  private readonly fetcher = inject('$txAgendaService');
  private readonly ical = inject(PersonalAgendaIcalService);
  private readonly keptDay = new KeptDay();
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly token = inject('$txAuthToken');
  private date?: number;

  readonly records = records({
    lists: { sessions: (app) => this.fetcher.fetchSessions(app) },
  });

  constructor() {
    const free = inject(FreePlacesService);
    followFreePlaces((told) => free.note(this.txApp.getUrlName(), told));
  }

  $onInit(): void {
    this.navigation.stamp();
    this.date = this.keptDay.read();
    this.life.follow(this.agenda.personalAgendaSessions$, (sessions) => {
      this.sessions = sessions;
      this.setDate(this.date);
    });
  }

  /** Sessions are followed that are still to come from the server. */
  isIncomplete(): boolean {
    const isFollowing = !!this.token.getPerson()?.personal_agenda?.length;
    return isFollowing && this.sessions.length === 0 && this.records.lists.sessions !== 'loaded';
  }

  getDate(): number | undefined {
    return this.date;
  }

  setDate(date: number | undefined): void {
    const zone = this.txApp.getApp()?.timezone;
    this.date = date;
    this.keptDay.keep(date, zone);
    this.sessionsOfDay = this.sessions.filter(startsOn(date, zone));
  }

  getICALUrl(): string {
    return this.ical.getICALUrl();
  }

  onClickICAL(event?: Event): boolean {
    return this.ical.onClickICAL(event);
  }
}
