import { Directive, inject } from '@app/kit';
import './field-messages.directive';

const OWN = ['label', 'class', 'ng-if'];

/**
 * The usual field of a form: its name, an input, and below it what is wrong.
 *
 *   <tx-field label="AUTHENTICATION_FIRST_NAME" name="first_name" required ng-model="$ctrl.first_name"></tx-field>
 *
 * `label` is a text's key; all other attributes but `class` and `ng-if` are the input's.
 */
@Directive({
  selector: 'txField',
  restrict: 'E',
  // Below `ng-if`, above all that is meant for the input.
  priority: 500,
  terminal: true,
})
export class FieldDirective {
  constructor() {
    const host = inject('$element')[0]!;
    const label = document.createElement('label');
    label.className = 'tx-field';
    const name = document.createElement('span');
    name.setAttribute('translate', host.getAttribute('label')!);
    const input = document.createElement('input');
    input.setAttribute('tx-messages', '');
    for (const { name: attribute, value } of [...host.attributes]) {
      if (OWN.includes(attribute)) continue;
      input.setAttribute(attribute, value);
      host.removeAttribute(attribute);
    }
    label.append(name, input);
    host.replaceChildren(label);
    inject('$compile')(label)(inject('$scope'));
  }
}
