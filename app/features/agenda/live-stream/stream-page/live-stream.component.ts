import { Component, inject } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../player/live-stream-video-player.service';
import '../player/stream-video.component';
import { streamOnShow } from '../stream-on-show';
import './live-stream-page.component';

/** A stream's own page. Whoever has its address may see it. */
@Component({
  selector: 'txLiveStream',
  require: { txApp: '^^txApp' },
  template: `
    <tx-records-notice of="$ctrl.shown.records"></tx-records-notice>
    <div ng-if="$ctrl.shown.stream" tx-scroll-container>
      <div class="video">
        <tx-stream-video
          ng-if="$ctrl.shown.playbackUrl"
          [app-url]="$ctrl.txApp.getUrlName()"
          [stream]="$ctrl.shown.stream"
          [playback-url]="$ctrl.shown.playbackUrl"
        ></tx-stream-video>
        <tx-records-notice
          ng-if="!$ctrl.shown.playbackUrl"
          of="$ctrl.shown.records"
          list="playback"
        ></tx-records-notice>
      </div>
      <div class="tx-page">
        <tx-live-stream-page [app]="$ctrl.txApp.getApp()" [stream]="$ctrl.shown.stream">
          <div compile-html="$ctrl.shown.stream.description" from-organiser></div>
        </tx-live-stream-page>
      </div>
    </div>
  `,
  style: `
    /* The video's place is there before it. */
    tx-live-stream .video:has(tx-stream-video, .tx-progress) {
      display: grid;
      grid-template-rows: minmax(0, 1fr);
      width: 100%;
      max-width: 1200px;
      max-height: 75vh;
      margin-inline: auto;
      aspect-ratio: 16 / 9;
    }
  `,
})
export class LiveStreamComponent {
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;

  private readonly navigation = inject('$txNavigation');
  private readonly streamId = parseInt(inject('$uiRouterGlobals').params['streamId'] as string, 10);
  readonly shown = streamOnShow(() => this.streamId);

  constructor() {
    inject('liveStreamVideoPlayerService').onOpen();
  }

  $onInit(): void {
    this.navigation.stamp();
  }
}
