import { firstValueFrom } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { loggable } from '@app/data/requests/request-line';
import { preparePicture } from '@app/shared/images/chosen-picture';
import '@app/shared/images/image-preview/image-preview-dialog.service';
import '@app/shell/media/media-menu.service';
import '@app/shell/media/media.service';
import '@app/shell/media/upload.service';
import type { Note } from '../notes.models';
import { NotesService } from '../notes.service';
import template from './note-images.component.html';
import style from './note-images.component.css';

/** The pictures of a note. A new one is saved at once, with all that is written. */
@Component({
  selector: 'txNoteImages',
  inputs: { note: '<' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class NoteImagesComponent {
  note!: Note;
  app = '';
  uploading = false;
  readonly isNative = inject('device').isNative();
  private readonly txApp!: { getUrlName(): string };
  private readonly $translate = inject('$translate');
  private readonly failures = inject('$txFailures');
  private readonly life = lifetime();
  private readonly media = inject('mediaService');
  private readonly mediaMenu = inject('mediaMenuService');
  private readonly notes = inject(NotesService);
  private readonly preview = inject('$txImagePreviewDialog');
  private readonly toasts = inject('$txToast');
  private readonly uploads = inject('uploadService');

  constructor() {
    inject('$element')[0]!.addEventListener('change', ({ target }) => {
      const input = target as HTMLInputElement;
      void this.addImage(Array.from(input.files ?? []));
      // The same file may be chosen again.
      input.value = '';
    });
  }

  $onInit(): void {
    this.app = this.txApp.getUrlName();
    this.life.follow(this.media.loading$, (isLoading) => (this.uploading = isLoading));
  }

  /** An upload goes on when the note is left. */
  async addImage(files: readonly File[]): Promise<void> {
    const pictures = files.filter(({ type }) => /^image\/(?!svg)/.test(type));
    if (pictures.length === 0) return;
    const { note } = this;
    this.uploading = true;
    try {
      const addresses = await Promise.all(pictures.map((file) => this.upload(file)));
      await this.append(note, addresses);
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.uploading = false;
  }

  /** On a phone: from its camera or photo library. */
  onGetNativeImage(): void {
    const { note } = this;
    if (!this.isNative) return;
    this.life.follow(
      this.mediaMenu.openMediaMenu(this.app, true),
      (address) => void this.addStored(note, address),
      (failure) => this.endLoading(failure),
    );
  }

  onClickImage(image: string): void {
    if (image) void this.preview.show({ image, url_name: this.app });
  }

  /** Gone for good once the note is saved. */
  onClickDeleteImage(image: string): void {
    this.note.images = this.note.images.filter((other) => other !== image);
  }

  private async upload(file: File): Promise<string> {
    // What the browser cannot draw, the server may still know.
    const picture = await preparePicture(file).catch(() => file);
    return firstValueFrom(this.uploads.image(this.app, picture ?? file));
  }

  private async addStored(note: Note, address: string | undefined): Promise<void> {
    this.media.setLoadingStatus(false);
    if (!address) return;
    try {
      await this.append(note, [address]);
    } catch (failure) {
      this.endLoading(failure);
      this.failures.tell(failure);
    }
  }

  private endLoading(failure: unknown): void {
    console.error('There is no picture.', loggable(failure));
    this.media.setLoadingStatus(false);
  }

  private async append(before: Note, addresses: string[]): Promise<void> {
    const note = this.notes.edit(before);
    // A new note cannot be made for a picture alone.
    if (!note.id && !this.notes.canSave(note)) {
      void this.toasts.error(this.$translate.instant('NOTES_NOT_UPLOADED'));
      return;
    }
    note.images = [...note.images, ...addresses];
    // One that is still to be made is saved with them.
    if (note.id) await this.notes.save(note);
    void this.toasts.success(this.$translate.instant('NOTES_UPLOADED'));
  }
}
