import { sortBy } from 'es-toolkit';
import { Component, derived, inject } from '@app/kit';
import '@app/shared/lists/long-rows.component';
import '../note-subject.component';
import type { Note } from '../notes.models';
import { NotesService } from '../notes.service';

/** Notes to open; or, while they can be selected, to choose from. */
@Component({
  selector: 'txNotesList',
  inputs: { notes: '<', ngModel: '=?', allowSelection: '<?' },
  template: `
    <tx-long-rows items="$ctrl.sorted()" look="tx-list">
      <tx-notes-list-item note="item"></tx-notes-list-item>
    </tx-long-rows>
  `,
})
export class NotesListComponent {
  notes!: readonly Note[];
  /** The selected notes' ids. */
  ngModel?: number[];
  allowSelection?: boolean;

  /** The oldest first. */
  readonly sorted = derived(
    () => [this.notes],
    (notes) => sortBy(notes, ['created']),
  );

  $onInit(): void {
    this.ngModel ??= [];
  }

  isSelected(id: number): boolean {
    return !!this.ngModel?.includes(id);
  }

  toggle(id: number): void {
    const { ngModel = [] } = this;
    this.ngModel = this.isSelected(id) ? ngModel.filter((other) => other !== id) : [...ngModel, id];
  }
}

@Component({
  selector: 'txNotesListItem',
  inputs: { note: '<' },
  require: { list: '^^txNotesList' },
  template: `
    <button
      type="button"
      class="tx-row"
      ng-attr-role="{{ $ctrl.list.allowSelection ? 'checkbox' : undefined }}"
      ng-attr-aria-checked="{{ $ctrl.list.allowSelection ? $ctrl.isSelected() : undefined }}"
      ng-click="$ctrl.onClick()"
    >
      <tx-icon
        ng-if="$ctrl.list.allowSelection"
        name="{{ $ctrl.isSelected() ? 'check_box' : 'check_box_outline_blank' }}"
      ></tx-icon>
      <tx-icon name="{{ $ctrl.isOnSession() ? 'event_note' : 'note' }}"></tx-icon>
      <span class="is-wide">
        <tx-note-subject note="$ctrl.note"></tx-note-subject>
        <small class="tx-soft" ng-if="$ctrl.isUnsaved()" translate="NOTES_NOT_UPLOADED"></small>
      </span>
    </button>
  `,
})
export class NotesListItemComponent {
  note!: Note;
  private readonly list!: NotesListComponent;
  private readonly $state = inject('$state');
  private readonly notes = inject(NotesService);
  private readonly routes = inject('NotesRoutes');

  isUnsaved(): boolean {
    return this.notes.isUnsaved(this.note);
  }

  isOnSession(): boolean {
    return this.note.content_type === 'session';
  }

  isSelected(): boolean {
    return this.list.isSelected(this.note.id);
  }

  onClick(): void {
    if (this.list.allowSelection) this.list.toggle(this.note.id);
    else void this.$state.go(this.routes.USER_NOTE, { noteId: this.note.id });
  }
}
