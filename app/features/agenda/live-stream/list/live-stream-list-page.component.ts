import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  inject,
  input,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { combineLatest, map, Subject, tap } from 'rxjs';
import type { App } from '@app/data/app/app.models';
import { PolyfillService, publishComponent } from '@app/kit';
import { TranslatePipe } from '@app/shared/languages/translate.pipe';
import { keptSearch } from '@app/shared/search/kept-search';
import { ListSearchService } from '@app/shared/search/list-search.service';
import { SearchBarComponent } from '@app/shared/search/search-bar/search-bar.component';
import {
  StreamStatus,
  type LiveStream,
  type LiveStreamModuleSettings,
} from '../live-stream.models';
import { LiveStreamService } from '../live-stream.service';
import {
  LiveStreamAnalyticsKeys,
  LiveStreamVideoPlayerService,
} from '../player/live-stream-video-player.service';
import { LiveStreamListComponent } from './live-stream-list.component';

const { Active, Connected, Disconnected, Idle } = StreamStatus;

/** The groups in their order, and whose streams each one shows. */
const groups: { title: string; statuses: readonly StreamStatus[] }[] = [
  { title: Active, statuses: [Active] },
  { title: Connected, statuses: [Connected] },
  { title: Idle, statuses: [Idle, Disconnected] },
];

/** A module's streams: those on the air first. */
@Component({
  selector: 'tx-live-stream-list-page',
  imports: [LiveStreamListComponent, SearchBarComponent, TranslatePipe],
  template: `
    <tx-search-bar [search]="search" />
    <div class="tx-page">
      @for (group of groups(); track group.title) {
        <tx-live-stream-list
          [app]="app()"
          [streams]="group.streams"
          [title]="group.title"
          (viewStream)="viewStream($event)"
        />
      }
      @if (found()?.length === 0) {
        <p class="tx-empty">{{ 'LIVE_STREAM_NO_DATA_MESSAGE' | translate }}</p>
      }
    </div>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LiveStreamListPageComponent {
  readonly app = input.required<App>();
  readonly settings = input<LiveStreamModuleSettings>();
  readonly streams = input.required<readonly LiveStream[]>();

  private readonly older = inject(PolyfillService);
  private readonly players = inject(LiveStreamVideoPlayerService);
  private readonly service = inject(LiveStreamService);

  private readonly kept = keptSearch(this.older.get('$txNavigation'));
  protected readonly search = new FormControl(this.kept.text);
  protected readonly found = this.follow();
  protected readonly groups = computed(() =>
    groups.map(({ title, statuses }) => ({
      title,
      streams: (this.found() ?? []).filter(({ status }) => statuses.includes(status)),
    })),
  );

  protected viewStream({ id }: LiveStream): void {
    this.players.sendAnalytics(id, LiveStreamAnalyticsKeys.liveStreamListItem);
    const { url_name: appUrl } = this.app();
    if (!this.older.get('$txAuthToken').isAuthenticated()) {
      void this.service.showLoginPrompt(id, appUrl);
      return;
    }
    const { liveStream } = this.older.get('LiveStreamRoutes');
    void this.older.get('$state').go(liveStream, { streamId: id });
  }

  private follow() {
    const search = inject(ListSearchService);
    const end$ = new Subject<void>();
    inject(DestroyRef).onDestroy(() => end$.next());
    const text$ = search.getSearchObservable(this.search, end$);
    const matching$ = combineLatest([
      toObservable(this.streams),
      text$.pipe(tap((text) => (this.kept.text = text))),
    ]).pipe(map(([streams, text]) => search.getFilteredCollection(streams, text, ['title'])));
    return toSignal(this.service.getFilteredStreams(toObservable(this.settings), matching$));
  }
}

publishComponent('txLiveStreamListPage', LiveStreamListPageComponent);
