import { Component } from '@app/kit';
import type { NoteComponent } from './note.component';

/** Saves the note from above it. */
@Component({
  selector: 'txNoteHeader',
  require: { editor: '^^txNote' },
  template: `
    <h1 translate="NOTES_TITLE"></h1>
    <button
      type="button"
      class="tx-button is-quiet"
      ng-if="$ctrl.isAuthenticated()"
      ng-disabled="$ctrl.editor.saving"
      ng-click="$ctrl.saveNote()"
      translate="NOTES_SAVE"
    ></button>
  `,
})
export class NoteHeaderComponent {
  private readonly editor!: NoteComponent;

  isAuthenticated(): boolean {
    return this.editor.isAuthenticated();
  }

  saveNote(): void {
    void this.editor.saveNote();
  }
}
