import { Component } from '@app/kit';
import { initials, type PersonRecord } from '@app/data/people/people.models';
import '../images/image-loader.directive';

/** A person's picture, which sharpens as it loads, or their initials; what stands in the element comes after them. */
@Component({
  selector: 'txPersonIcon',
  inputs: { class: '@?', person: '<?' },
  transclude: true,
  template: `
    <span
      class="tx-person-icon {{ $ctrl.class }}"
      aria-hidden="true"
      tx-image-loader="$ctrl.person.app_picture"
    >
      {{ $ctrl.getText() }}
      <ng-transclude></ng-transclude>
    </span>
  `,
})
export class PersonPictureComponent {
  class?: string;
  person?: Partial<PersonRecord>;

  getText(): string {
    if (!this.person) return '-';
    const { app_picture, first_name, last_name } = this.person;
    return app_picture ? '' : initials(first_name, last_name);
  }
}
