import { Component, inject, lifetime } from '@app/kit';
import { records } from '@app/data/loading/records';
import { AgendaRoutes } from '@app/features/agenda/sessions/sessions.routes';
import '@app/shared/forms/field-messages.directive';
import '@app/shared/forms/limit.directive';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../note-subject.component';
import { $txNote, type Note, type NoteRecord } from '../notes.models';
import { NotesService } from '../notes.service';
import './note-images.component';
import template from './note.component.html';
import style from './note.component.css';

/** Where the attendee writes a note: a general one, or one on a session. */
@Component({
  selector: 'txNote',
  inputs: { noteId: '<', objectId: '<?', contentType: '<?', contentObject: '<?' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class NoteComponent {
  /** No number for a note that is still to be made. */
  noteId!: number;
  objectId?: NoteRecord['object_id'];
  contentType?: NoteRecord['content_type'];
  contentObject?: NoteRecord['content_object'];
  saving = false;

  private readonly txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly Note = inject($txNote);
  private readonly failures = inject('$txFailures');
  private readonly navigation = inject('$txNavigation');
  private readonly notes = inject(NotesService);
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private readonly life = lifetime();
  /** The note that is still to be made. */
  private made?: Note;

  readonly records = records({
    // The note may come with the event's other lists, too.
    record: { cached: () => this.note, ask: () => this.syncNote() },
  });

  constructor() {
    this.life.onEnd(() => this.keep());
    // The menu may lead out of the login before this screen ends.
    const host = inject('$element')[0]!;
    host.addEventListener('focusout', ({ relatedTarget }) => {
      if (!host.contains(relatedTarget as Node | null)) this.keep();
    });
  }

  $onInit(): void {
    this.navigation.stamp();
    if (!Number.isNaN(this.noteId)) return;
    this.made = new this.Note({
      app: this.txApp.getUrlName(),
      user: this.token.getUsername(),
      title: '',
      body: '',
      images: [],
      object_id: this.objectId ?? null,
      content_type: this.contentType ?? null,
      content_object: this.contentObject ?? null,
    });
  }

  get note(): Note | undefined {
    return this.notes.edit(this.noteId, this.made);
  }

  getNote(): Note | undefined {
    return this.note;
  }

  async syncNote(): Promise<void> {
    if (Number.isNaN(this.noteId)) return;
    await this.notes.refresh(this.txApp.getUrlName(), this.noteId);
  }

  async saveNote(): Promise<void> {
    const note = this.note!;
    if (this.saving) return;
    if (!this.notes.canSave(note)) {
      void this.toasts.error(this.$translate.instant('NOTES_TITLE_NEEDED'));
      return;
    }
    this.saving = true;
    try {
      await this.notes.save(note);
      void this.toasts.success(this.$translate.instant('NOTES_SAVED'));
      if (await this.life.stays()) this.navigation.back();
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.saving = false;
  }

  /** What stands here looks saved in the list. Where it cannot be, the device still has it. */
  private keep(): void {
    const { note } = this;
    if (note?.id && !this.saving) this.notes.keep(note).catch(() => undefined);
  }

  goToSession(): void {
    const { content_type, content_object } = this.note!;
    if (!content_type || !content_object) return;
    void this.$state.go(AgendaRoutes.SESSION, { sessionId: content_object.id });
  }

  getIcon(): string {
    return this.note?.content_type === 'session' ? 'event_note' : 'note';
  }

  getTimezone(): string | undefined {
    return this.txApp.getApp()?.timezone;
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }
}
