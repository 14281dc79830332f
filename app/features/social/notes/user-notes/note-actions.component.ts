import { Component, inject, lifetime } from '@app/kit';
import '@app/shared/buttons/sync-button.component';
import type { AppComponent } from '@app/shell/app/app.component';
import { NotesService } from '../notes.service';
import template from './note-actions.component.html';

/** What can be done with the notes: add, delete, have them mailed. */
@Component({
  selector: 'txNoteActions',
  inputs: { isDelete: '=', ngModel: '=', isNotes: '<?' },
  require: { txApp: '^^txApp' },
  template,
})
export class NoteActionsComponent {
  isDelete!: boolean;
  /** The selected notes' ids. */
  ngModel!: number[];
  isNotes?: boolean;
  isDeleting = false;
  private readonly txApp!: Pick<AppComponent, 'getUrlName'>;
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly notes = inject(NotesService);
  private readonly routes = inject('NotesRoutes');
  private readonly toasts = inject('$txToast');
  private readonly life = lifetime();

  async addNote(): Promise<void> {
    const title = this.$translate.instant('NOTES_GENERAL_NOTE');
    try {
      const { id } = await this.notes.create(this.txApp.getUrlName(), { title });
      if (await this.life.stays()) void this.$state.go(this.routes.USER_NOTE, { noteId: id });
    } catch (failure) {
      this.failures.tell(failure);
    }
  }

  async exportNotes(): Promise<void> {
    try {
      await this.notes.email(this.txApp.getUrlName());
      void this.toasts.success(this.$translate.instant('NOTES_EMAIL_TOAST'));
    } catch (failure) {
      this.failures.tell(failure);
    }
  }

  async onDelete(): Promise<void> {
    const app = this.txApp.getUrlName();
    const isAll = this.ngModel.length === 0;
    const text = (key: Parameters<typeof this.$translate.instant>[0]) =>
      this.$translate.instant(key);
    const isSure = await this.dialogs
      .confirm({
        title: text(isAll ? 'NOTES_DELETE_ALL_TITLE' : 'NOTES_DELETE_TITLE'),
        content: text(isAll ? 'NOTES_DELETE_ALL_MESSAGE' : 'NOTES_DELETE_MESSAGE'),
      })
      .then(
        () => true,
        () => false,
      );
    if (!isSure) return;
    // The notes of all tabs. Some may have been deleted elsewhere meanwhile.
    const ids = this.notes.getNotes(app).map(({ id }) => id);
    const wanted = isAll ? ids : ids.filter((id) => this.ngModel.includes(id));
    void this.toasts.notify(text('NOTES_DELETING'));
    this.isDeleting = true;
    try {
      await this.notes.delete(app, wanted);
      void this.toasts.success(text('NOTES_DELETED'));
      this.onCancel();
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.isDeleting = false;
  }

  onCancel(): void {
    this.isDelete = false;
    this.ngModel = [];
  }
}
