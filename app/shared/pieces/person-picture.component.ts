import { Component } from '@app/kit';
import { initials, type PersonRecord } from '@app/data/people/people.models';
import '../images/image-loader.directive';

/** A person's picture, which sharpens as it loads, above their initials; what stands in the element comes after them. */
@Component({
  selector: 'txPersonIcon',
  inputs: { class: '@?', person: '<?' },
  transclude: true,
  template: `
    <span class="tx-person-icon {{ $ctrl.class }}" aria-hidden="true">
      {{ $ctrl.getText() }}
      <i tx-image-loader="$ctrl.person.app_picture"></i>
      <ng-transclude></ng-transclude>
    </span>
  `,
})
export class PersonPictureComponent {
  class?: string;
  person?: Partial<PersonRecord>;

  getText(): string {
    if (!this.person) return '-';
    return initials(this.person.first_name, this.person.last_name);
  }
}
