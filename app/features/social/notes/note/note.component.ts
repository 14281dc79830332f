import { Component, inject, lifetime } from '@app/kit';
import { appOnShow } from '@app/data/app/app-on-show';
import { records } from '@app/data/loading/records';
import { wait } from '@app/data/loading/wait';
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

/** A press on "Save" leaves the field when it begins, and saves when it ends. */
const LONGEST_PRESS = 500;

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

  private readonly txApp!: Pick<AppComponent, 'getApp'>;
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly Note = inject($txNote);
  private readonly failures = inject('$txFailures');
  private readonly navigation = inject('$txNavigation');
  private readonly notes = inject(NotesService);
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private readonly app = appOnShow();
  private readonly life = lifetime();
  /** The note that is still to be made. */
  private made?: Note;
  /** How often it was to be saved: the last time tells how that went. */
  private tries = 0;

  readonly records = records({
    // The note may come with the event's other lists, too.
    record: { cached: () => this.note, ask: () => this.syncNote() },
  });

  constructor() {
    inject('$element')[0]!.addEventListener('focusout', () => {
      // The button that was pressed is switched off.
      if (!this.saving) this.keep();
    });
    this.life.onEnd(() => this.keep(true));
  }

  $onInit(): void {
    this.navigation.stamp();
    if (!Number.isNaN(this.noteId)) return;
    this.made = new this.Note({
      app: this.app,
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
    const record = this.made ?? this.notes.getNote(this.noteId, this.app);
    return record && this.notes.edit(record);
  }

  getNote(): Note | undefined {
    return this.note;
  }

  async syncNote(): Promise<void> {
    if (Number.isNaN(this.noteId) || !this.isAuthenticated()) return;
    await this.notes.refresh(this.app, this.noteId);
  }

  async saveNote(): Promise<void> {
    const note = this.note!;
    if (this.saving) return;
    if (!this.notes.canSave(note)) {
      void this.toasts.error(this.$translate.instant('NOTES_TITLE_NEEDED'));
      return;
    }
    this.saving = true;
    this.tries++;
    try {
      await this.notes.save(note);
      void this.toasts.success(this.$translate.instant('NOTES_SAVED'));
      if (await this.life.stays()) this.navigation.back();
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.saving = false;
  }

  /** Whoever leaves a field or the screen takes what they wrote for saved. Where that fails, the device has it. */
  private keep(isLeft = false): void {
    const { note } = this;
    // A new note is not made field by field.
    if (!note || !(note.id || (isLeft && this.notes.canSave(note)))) return;
    const current = ++this.tries;
    this.notes.save(note).catch(async (failure) => {
      // What led away may save it once more.
      await wait(LONGEST_PRESS);
      const isLast = current === this.tries && this.notes.isUnsaved(note);
      if (isLast) this.failures.tellOfAnswer(failure, false);
    });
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
