import { Component } from '@app/kit';
import style from './enter-code.component.css';

/**
 * Where a code is typed. `on-submit` gives a promise: until it settles, no second code is sent. It gives false for one
 * that did not get through and stays to be sent again.
 */
@Component({
  selector: 'txChallengeEnterCode',
  inputs: { onSubmit: '&' },
  template: `
    <form novalidate ng-submit="$ctrl.submitCode()">
      <label class="tx-field">
        <span translate="GAMIFICATION_ENTER_CHALLENGE_CODE"></span>
        <input
          name="code"
          tx-verbatim
          autocomplete="off"
          ng-model="$ctrl.code"
          ng-readonly="$ctrl.submitting"
        />
      </label>
      <button
        class="tx-button is-primary"
        type="submit"
        ng-disabled="$ctrl.submitting"
        translate="{{
          $ctrl.submitting ? 'GAMIFICATION_PLEASE_WAIT' : 'GAMIFICATION_BUTTON_SUBMIT'
        }}"
      ></button>
    </form>
  `,
  style,
})
export class EnterCodeComponent {
  onSubmit!: (locals: { code: string }) => Promise<unknown>;
  code = '';
  submitting = false;

  async submitCode(): Promise<void> {
    if (this.submitting) return;
    this.submitting = true;
    try {
      if ((await this.onSubmit({ code: this.code })) !== false) this.code = '';
    } finally {
      this.submitting = false;
    }
  }
}
