import { firstValueFrom, forkJoin } from 'rxjs';
import { appOnShow } from '@app/data/app/app-on-show';
import { records } from '@app/data/loading/records';
import '@app/data/realtime/ably-messaging.service';
import { Component, inject, lifetime } from '@app/kit';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../live-stream-api.service';
import {
  AblyEventType,
  type LiveStream,
  type LiveStreamModuleSettings,
} from '../live-stream.models';
import './live-stream-list-page.component';

/** Asks for a module's streams, and keeps them as the organisers change them. */
@Component({
  selector: 'txLiveStreamModuleList',
  require: { txApp: '^^txApp' },
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-live-stream-list-page
        ng-if="$ctrl.streams"
        [app]="$ctrl.txApp.getApp()"
        [settings]="$ctrl.settings"
        [streams]="$ctrl.streams"
      ></tx-live-stream-list-page>
      <tx-records-notice
        ng-if="!$ctrl.streams"
        of="$ctrl.records"
        list="streams"
      ></tx-records-notice>
    </div>
  `,
})
export class LiveStreamModuleListComponent {
  txApp!: Pick<AppComponent, 'getApp'>;
  settings?: LiveStreamModuleSettings;
  streams?: readonly LiveStream[];

  private readonly api = inject('liveStreamApiService');
  private readonly moduleId = parseInt(inject('$uiRouterGlobals').params['id'] as string, 10);

  readonly records = records({
    lists: {
      streams: async (app) => {
        const asked = [
          this.api.fetchLiveStreamModule(app, this.moduleId),
          this.api.fetchAllLiveStreams(app),
        ] as const;
        [this.settings, this.streams] = await firstValueFrom(forkJoin(asked));
      },
    },
  });

  constructor() {
    const life = lifetime();
    const app = appOnShow();
    const messages = inject('ablyMessagingService');
    life.follow(messages.getRecordStream<LiveStream>(app, ['livestream']), ({ name, record }) => {
      if (name !== AblyEventType.StreamUpdate) return;
      this.streams = this.streams?.map((stream) => (stream.id === record.id ? record : stream));
    });
    life.follow(
      messages.getRecordStream<LiveStreamModuleSettings>(app, ['livestreammodule']),
      ({ name, record }) => {
        const isOwn = name === AblyEventType.StreamModuleUpdate && record.module === this.moduleId;
        if (isOwn) this.settings = record;
      },
    );
  }
}
