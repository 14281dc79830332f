import type { INgModelController } from 'angular';
import { Directive } from '@app/kit';

/**
 * `match-password="$ctrl.password"`: the field is valid (`match`) while it repeats that value. One that is not valid
 * itself, as it is too short, does not come here: its own field says so.
 */
@Directive({
  selector: 'matchPassword',
  inputs: { matchPassword: '<' },
  require: { field: 'ngModel' },
})
export class MatchPasswordDirective {
  matchPassword?: string;
  field!: INgModelController;

  $onInit(): void {
    this.field.$validators['match'] = (value: unknown) =>
      !this.matchPassword || value === this.matchPassword;
  }

  $onChanges(): void {
    this.field.$validate();
  }
}
