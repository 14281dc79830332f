import { records } from '@app/data/loading/records';
import { Component, derived, inject } from '@app/kit';
import type { TranslationKey } from '@app/shared/languages/languages';
import '@app/shared/records/records-notice.component';
import '../surveys-fetcher.service';
import { PollChoice, type ChoicePollRecord, type PollChoiceRecord } from '../surveys.models';

/** The options of a question, of which one or several can be chosen. */
@Component({
  selector: 'txPollChoice',
  inputs: { choicePoll: '<', answer: '=' },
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
    <tx-records-notice
      ng-if="$ctrl.getChoices().length === 0"
      of="$ctrl.records"
      list="choices"
    ></tx-records-notice>
  `,
})
export class PollChoiceComponent {
  choicePoll!: ChoicePollRecord;
  /** The ids of the chosen options. */
  answer?: readonly number[];

  private readonly choices = inject(PollChoice).cache;
  private readonly fetcher = inject('$txPollService');

  /** The event's load may have been before the organisers wrote them. */
  readonly records = records({
    lists: { choices: (app) => this.fetcher.fetchPollChoices(app) },
  });

  readonly getChoices = derived(
    () => [this.choices.query({ poll: this.choicePoll.id })],
    (choices): readonly PollChoiceRecord[] => [...choices].sort((a, b) => a.order - b.order),
  );

  /** Organisers may remove a chosen option. */
  $doCheck(): void {
    const choices = this.getChoices();
    const isThere = (id: number) => choices.some((choice) => choice.id === id);
    // Without any, they are still on their way.
    if (choices.length === 0 || !this.answer || this.answer.every(isThere)) return;
    this.answer = this.answer.filter(isThere);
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
    else if (!this.isDisabled(id)) {
      // In their own order: chosen in another one, the same options would pass for another answer.
      const ids = this.getChoices().map((choice) => choice.id);
      this.answer = ids.filter((each) => each === id || answer.includes(each));
    }
  }
}
