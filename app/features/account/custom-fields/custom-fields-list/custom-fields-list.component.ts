import { Component } from '@app/kit';
import type { CustomField } from '@app/data/custom-fields/custom-fields.models';
import { isWebAddress } from '@app/data/requests/addresses';
import type { CustomFieldsComponent } from '../custom-fields.component';
import style from './custom-fields-list.component.css';
import template from './custom-fields-list.component.html';
import '@app/shared/content/compile-html.directive';
import '@app/shared/icons/tooltip.component';

/** Shows the filled fields of a person or company, a card for each group. */
@Component({
  selector: 'txCustomFieldsList',
  template,
  style,
  require: { container: '^txCustomFields' },
})
export class CustomFieldsListComponent {
  container!: CustomFieldsComponent;

  value({ uuid }: CustomField): string | undefined {
    return this.container.customFieldValues(uuid)?.value;
  }

  /** Attendees type these: a text that is no web address shows as a text. */
  isLink(field: CustomField): boolean {
    return isWebAddress(this.value(field));
  }
}
