import { Component } from '@app/kit';
import '@app/shared/forms/field-messages.directive';
import type { CustomFieldsComponent } from '../custom-fields.component';
import '../rich-text-editor/rich-text-editor.component';
import style from './custom-fields-edit.component.css';
import template from './custom-fields-edit.component.html';

/** Edits the fields of the signed-in person; the screen around it saves them. */
@Component({
  selector: 'txCustomFieldsEdit',
  template,
  style,
  require: { container: '^txCustomFields' },
})
export class CustomFieldsEditComponent {
  container!: CustomFieldsComponent;
}
