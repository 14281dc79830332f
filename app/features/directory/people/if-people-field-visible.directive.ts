import { Directive } from '@app/kit';
import { PeopleVisibility, type PeopleVisibilityRecord } from '@app/data/people/people.models';
import { FieldVisibilityDirective } from '@app/shared/visibility/field-visibility.directive';

/** `<p if-people-field-visible="email|phone">`, on a screen that asks what may be seen: see `visibleFields()`. */
@Directive({ selector: 'ifPeopleFieldVisible', require: { txApp: '^^txApp' } })
export class IfPeopleFieldVisibleDirective extends FieldVisibilityDirective<PeopleVisibilityRecord> {
  constructor() {
    super(PeopleVisibility, 'ifPeopleFieldVisible');
  }
}
