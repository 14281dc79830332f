import {
  ChangeDetectionStrategy,
  Component,
  CUSTOM_ELEMENTS_SCHEMA,
  input,
  output,
} from '@angular/core';
import type { App } from '@app/data/app/app.models';
import { LongDateTimePipe } from '@app/shared/dates/date.pipes';
import { backgroundOf } from '@app/shared/images/background';
import { sizedPoster, type LiveStream } from '../live-stream.models';
import { LiveStreamStatusComponent } from './live-stream-status.component';
import { LiveStreamViewButtonComponent } from './live-stream-view-button.component';

/** Streams as cards under a heading that counts them. */
@Component({
  selector: 'tx-live-stream-list',
  imports: [LiveStreamStatusComponent, LiveStreamViewButtonComponent, LongDateTimePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  templateUrl: './live-stream-list.component.html',
  styleUrl: './live-stream-list.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveStreamListComponent {
  readonly app = input.required<App>();
  readonly streams = input.required<readonly LiveStream[]>();
  readonly title = input.required<string>();
  readonly viewStream = output<LiveStream>();

  protected posterOf(stream: LiveStream): string {
    return backgroundOf(sizedPoster(stream));
  }
}
