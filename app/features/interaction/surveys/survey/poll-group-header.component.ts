import { Component } from '@app/kit';

/** How far somebody is. */
@Component({
  selector: 'txPollGroupHeader',
  inputs: { value: '<', max: '<' },
  template: `
    <bdi class="tx-small">{{
      'POLL_QUESTION_HEADER' | translate: { value: $ctrl.getValue(), max: $ctrl.getMax() }
    }}</bdi>
    <div class="bar"><div ng-style="{ width: $ctrl.getPercentage() + '%' }"></div></div>
  `,
  style: `
    tx-poll-group-header {
      display: grid;
      gap: var(--tx-space-1);
      text-align: center;
    }
    tx-poll-group-header > .bar {
      overflow: hidden;
      height: 6px;
      border-radius: 3px;
      background: var(--tx-line);
      > div {
        height: 100%;
        background: var(--tx-primary-ink);
        transition: width 300ms;
      }
    }
  `,
})
export class PollGroupHeaderComponent {
  value?: number;
  max!: number;

  getValue(): number {
    return this.value || 1;
  }

  getMax(): number {
    return this.max;
  }

  getPercentage(): number {
    return (this.getValue() / this.getMax()) * 100;
  }
}
