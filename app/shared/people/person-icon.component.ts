import { Component } from '@app/kit';
import { initials, type PersonRecord } from '@app/data/people/people.models';
import { backgroundOf } from '../images/background';

/** A person's picture above their initials. It stands beside the name, so it says nothing itself. */
@Component({
  selector: 'txPersonIconVd',
  inputs: { person: '<?' },
  template: `<span class="tx-person-icon" aria-hidden="true"
    >{{ $ctrl.text }}<i ng-style="$ctrl.picture"></i
  ></span>`,
})
export class PersonIconComponent {
  person?: Partial<PersonRecord>;
  text = '-';
  picture: Record<string, string> = {};

  $onChanges(): void {
    const { app_picture: address, first_name, last_name } = this.person ?? {};
    this.picture = address ? { backgroundImage: backgroundOf(`${address}?d=80x80`) } : {};
    this.text = this.person ? initials(first_name, last_name) : '-';
  }
}
