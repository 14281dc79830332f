import { Component, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/menu/tab.directive';
import '@app/shared/records/records-notice.component';
import { GoogleAnalyticEventType } from '@app/shell/analytics/analytics-events';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import type { Note } from '../notes.models';
import { NotesService } from '../notes.service';
import './note-actions.component';
import './notes-list.component';
import style from './user-notes.component.css';
import template from './user-notes.component.html';

type Tab = 'all' | 'session' | 'general';

const isOnSession = ({ content_type }: Note) => content_type === 'session';
const filters: Record<Tab, ((note: Note) => boolean) | undefined> = {
  all: undefined,
  session: isOnSession,
  general: (note) => !isOnSession(note),
};

/** All notes that the attendee has made in this event. */
@Component({
  selector: 'txUserNotes',
  require: { txApp: '^^txApp', analytics: '?^^txAnalytics' },
  template,
  style,
})
export class UserNotesComponent {
  type: Tab = 'all';
  isDelete = false;
  selected: number[] = [];
  private readonly txApp!: Pick<AppComponent, 'getUrlName'>;
  private readonly analytics!: AnalyticsDirective | null;
  private readonly navigation = inject('$txNavigation');
  private readonly notes = inject(NotesService);
  private readonly token = inject('$txAuthToken');

  readonly records = records({ lists: { notes: (app) => this.notes.fetchNotes(app) } });

  $onInit(): void {
    this.navigation.stamp();
    const user = this.token.getUsername();
    if (!user) return;
    this.analytics?.createAnalytics({
      label: 'user_notes',
      label_value: user,
      event: GoogleAnalyticEventType.View,
      parent: this.analytics.getAnalytics(),
    });
  }

  getNotes(): readonly Note[] {
    return this.notes.getNotes(this.txApp.getUrlName(), filters[this.type]);
  }

  hasSessionNotes(): boolean {
    return this.notes.getNotes(this.txApp.getUrlName(), isOnSession).length > 0;
  }
}
