import {
  ChangeDetectionStrategy,
  Component,
  computed,
  CUSTOM_ELEMENTS_SCHEMA,
  input,
} from '@angular/core';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import type { LiveStream } from '../live-stream.models';

/** Leads to a stream: whoever places it listens to its taps. */
@Component({
  selector: 'tx-live-stream-view-button',
  imports: [TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <button type="button" class="tx-button" [attr.aria-description]="stream().title">
      <tx-icon [attr.name]="look().icon" />
      {{ look().text | translate }}
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveStreamViewButtonComponent {
  readonly stream = input.required<LiveStream>();
  protected readonly look = computed(() =>
    this.stream().complete
      ? { text: 'LIVE_STREAM_REPLAY_BUTTON' as const, icon: 'tv' }
      : { text: 'LIVE_STREAM_GO_BUTTON' as const, icon: 'live_tv' },
  );
}
