import type { INgModelController } from 'angular';
import { Directive } from '@app/kit';

/** `compare-to="$ctrl.other"`: the field is valid while it holds that value; 7 and "7" are the same. */
@Directive({ selector: 'compareTo', inputs: { compareTo: '<' }, require: { field: 'ngModel' } })
export class CompareToDirective {
  compareTo: unknown;
  field!: INgModelController;

  $onInit(): void {
    this.field.$validators['compareTo'] = (value: unknown) =>
      textOf(value) === textOf(this.compareTo);
  }

  $onChanges(): void {
    this.field.$validate();
  }
}

const textOf = (value: unknown) => String(value ?? '');
