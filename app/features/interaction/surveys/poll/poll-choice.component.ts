import { Component, derived, inject } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import type { AppComponent } from '@app/shell/app/app.component';
import { PollChoice, type ChoicePollRecord, type PollChoiceRecord } from '../surveys.models';

/** The options of a question, of which one or several can be chosen. */
@Component({
  selector: 'txPollChoice',
  inputs: { choicePoll: '<', answer: '=' },
  require: { txApp: '^^txApp' },
  template: `
    <p class="tx-soft tx-small">{{ $ctrl.getBlurb() | translate: $ctrl.getBounds() }}</p>
    <label
      class="tx-poll-option"
      ng-repeat="choice in $ctrl.getChoices() track by choice.id"
      ng-class="{ 'is-chosen': $ctrl.isSelected(choice.id) }"
    >
      <input
        type="{{ ::$ctrl.choicePoll.max_choices === 1 ? 'radio' : 'checkbox' }}"
        name="poll-{{ ::$ctrl.choicePoll.poll }}"
        ng-checked="$ctrl.isSelected(choice.id)"
        ng-disabled="$ctrl.isDisabled(choice.id)"
        ng-click="$ctrl.toggleValue(choice.id)"
      />
      <bdi>{{ choice.text }}</bdi>
    </label>
  `,
})
export class PollChoiceComponent {
  choicePoll!: ChoicePollRecord;
  /** The ids of the chosen options. */
  answer?: readonly number[];
  txApp!: Pick<AppComponent, 'getUrlName'>;

  private readonly Choice = inject(PollChoice);

  readonly getChoices = derived(
    () => [this.Choice.cache.query({ poll: this.choicePoll.id })],
    (choices): readonly PollChoiceRecord[] => [...choices].sort((a, b) => a.order - b.order),
  );

  $onInit(): void {
    // The event's load may have been before the organisers wrote them.
    const app = this.txApp.getUrlName();
    this.Choice.query({ app }).$promise.then(
      (choices) => this.Choice.cache.push(choices, app),
      () => undefined,
    );
  }

  getBounds() {
    const { min_choices: min, max_choices: max } = this.choicePoll;
    return { min, max };
  }

  getBlurb(): TranslationKey {
    const { min, max } = this.getBounds();
    if (min === 1 && max === 1) return 'SURVEYS_BLURB_SELECT_ONE';
    if (min === max) return 'SURVEYS_BLURB_SELECT_SPECIFIC';
    return min === 1 ? 'SURVEYS_BLURB_SELECT_UPTO' : 'SURVEYS_BLURB_SELECT_BETWEEN';
  }

  isSelected(id: number): boolean {
    return !!this.answer?.includes(id);
  }

  isDisabled(id: number): boolean {
    const { max_choices } = this.choicePoll;
    return max_choices > 1 && !this.isSelected(id) && (this.answer?.length ?? 0) >= max_choices;
  }

  toggleValue(id: number): void {
    const { answer = [], choicePoll } = this;
    if (choicePoll.max_choices === 1) this.answer = [id];
    else if (answer.includes(id)) this.answer = answer.filter((other) => other !== id);
    else if (!this.isDisabled(id)) this.answer = [...answer, id];
  }
}
