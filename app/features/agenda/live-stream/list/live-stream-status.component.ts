import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { StreamStatus } from '../live-stream.models';

const looks: Record<string, string | undefined> = {
  [StreamStatus.Active]: 'success',
  [StreamStatus.Disconnected]: 'danger',
  [StreamStatus.Connected]: 'primary',
};

/** How a stream stands, as a chip. */
@Component({
  selector: 'tx-live-stream-status',
  template: `<span class="tx-chip" [class]="look()">{{ status() }}</span>`,
  styles: `
    :host {
      flex: none;
    }

    .tx-chip {
      text-transform: capitalize;
      white-space: nowrap;
    }

    .success {
      background: #1b6e35;
      color: #fff;
    }

    .danger {
      background: var(--tx-warn);
      color: var(--tx-on-warn);
    }

    .primary {
      background: var(--tx-primary);
      color: var(--tx-on-primary);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveStreamStatusComponent {
  readonly status = input.required<string>();
  protected readonly look = computed(() => looks[this.status()] ?? '');
}
