import type { IFormController, INgModelController } from 'angular';
import { Directive, inject } from '@app/kit';
import type { TranslationKey } from '../languages/languages';

let fields = 0;

/** What is said of each fault, unless a field says otherwise. */
const USUAL: Record<string, TranslationKey> = {
  required: 'AUTHENTICATION_REQUIRED',
  email: 'AUTHENTICATION_EMAIL_ADDRESS_VALID',
  match: 'AUTHENTICATION_PASSWORDS_NOT_MATCH',
  maxlength: 'USER_PROFILE_VALIDATION_MAXLENGTH',
  pattern: 'USER_PROFILE_VALIDATION_URL',
};

/**
 * Says below a field what is wrong with it, once the attendee has left it or tried to send the form:
 *
 *   <input type="password" ng-model="$ctrl.password" required ng-minlength="4"
 *     tx-messages="{ minlength: 'AUTHENTICATION_PASSWORD_MIN_LENGTH' }" />
 *
 * `tx-refusal` shows what the server said about the field.
 */
@Directive({
  selector: 'txMessages',
  inputs: { txMessages: '<?', txRefusal: '<?' },
  require: { field: 'ngModel', form: '^^form' },
})
export class FieldMessagesDirective {
  txMessages?: Record<string, TranslationKey>;
  txRefusal?: string;
  field!: INgModelController;
  form!: IFormController;
  private readonly $translate = inject('$translate');
  private readonly input = inject('$element')[0]!;
  private readonly message = document.createElement('span');

  $onInit(): void {
    this.message.id = `tx-message-${++fields}`;
    this.message.className = 'tx-error';
    // The message lies inside the label, whose text names the field: it shall describe, not rename it.
    this.message.setAttribute('aria-hidden', 'true');
    this.input.setAttribute('aria-describedby', this.message.id);
    this.input.after(this.message);
  }

  $doCheck(): void {
    const text = this.text();
    if (this.message.textContent === text) return;
    this.message.textContent = text;
    this.input.setAttribute('aria-invalid', String(!!text));
  }

  private text(): string {
    const isDue = this.field.$touched || this.form.$submitted;
    if (isDue && this.field.$invalid) {
      const messages = { ...USUAL, ...this.txMessages };
      const length = this.input.getAttribute('tx-limit') ?? '';
      for (const fault in messages) {
        if (this.field.$error[fault]) return this.$translate.instant(messages[fault]!, { length });
      }
    }
    return this.txRefusal ?? '';
  }
}

/**
 * Leads the attendee to the first field that keeps a form from being sent. Tells whether there is one: organisers hide
 * fields, and nobody can mend those.
 */
export function focusFirstFault(form: Element): boolean {
  const faults = form.querySelectorAll<HTMLElement>(':is(input, select, textarea).ng-invalid');
  return [...faults].some((field) => {
    field.focus();
    // WebKit shows the field alone: its name may still lie behind the bar.
    field.closest('.tx-field')?.scrollIntoView?.({ block: 'nearest' });
    return document.activeElement === field;
  });
}
