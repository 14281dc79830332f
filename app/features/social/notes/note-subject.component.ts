import { Component, inject } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import type { Note, NotedSession, NoteRecord } from './notes.models';
import { NotesService } from './notes.service';

/** What a note is about: its title, or the session and when that is. */
@Component({
  selector: 'txNoteSubject',
  inputs: { note: '<' },
  require: { txApp: '^^txApp' },
  template: `
    <span class="one-line-limit">{{ $ctrl.getSession().title || $ctrl.getTitle() }}</span>
    <span class="tx-soft tx-small" ng-if="$ctrl.getSession()">
      {{ $ctrl.getSession().start | txDate: 'MMM DD' : $ctrl.getTimezone() }} /
      {{ $ctrl.getSession().start | txDate: 'h:mm A' : $ctrl.getTimezone() }} -
      {{ $ctrl.getSession().end | txDate: 'h:mm A' : $ctrl.getTimezone() }}
    </span>
  `,
})
export class NoteSubjectComponent {
  note!: Note;
  private readonly txApp!: Pick<AppComponent, 'getApp'>;
  private readonly notes = inject(NotesService);

  /** As it was written, also where that is still on its way. */
  getTitle(): NoteRecord['title'] {
    return this.notes.getChanges(this.note).title ?? this.note.title;
  }

  getSession(): NotedSession | null | undefined {
    return this.note.content_type === 'session' ? this.note.content_object : null;
  }

  getTimezone(): string | null | undefined {
    return this.txApp.getApp()?.timezone;
  }
}
