import { inject, Injectable } from '@angular/core';
import { exhaustMap, filter, merge, take, takeUntil, timer, type Observable } from 'rxjs';
import { LastingRequest } from '@app/data/loading/lasting-request';
import { Pages } from '@app/data/loading/pages';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import { publish } from '@app/kit';
import { GamificationApiService } from './challenges-api.service';
import type { ChallengeModuleRecord, LeaderboardEntry } from './challenges.models';

declare module '@app/kit' {
  interface Services {
    gamificationService: GamificationService;
  }
}

/** Each solved challenge tells all phones at once: they read at different times, once for all that was told till then. */
const SPREAD = 5000;

/** Holds the leaderboard of the game that is open. Its order moves while people play. */
@Injectable({ providedIn: 'root' })
export class GamificationService {
  /** One row a player: who drops from one page to the next while they are read stands there once. */
  readonly players = new Pages<LeaderboardEntry>(({ person_inline }) => person_inline?.id);
  readonly leaderboard$ = this.players.rows$;
  readonly loading$ = this.players.loading$;
  readonly moreLeaderboard$ = this.players.more$;

  private readonly api = inject(GamificationApiService);
  private readonly messages = inject(AblyMessagingService);

  /** Follows the changes until `end$` tells. */
  initialiseLeaderboard(app: string, module: number, end$: Observable<unknown>): Promise<void> {
    const changed$ = this.messages
      .getRecordStream<ChallengeModuleRecord>(app, ['challengemodule'])
      .pipe(
        filter(({ name, record }) => name === 'challengemodule.update' && record.module === module),
      );
    const missed$ = messagesMissed$.pipe(filter((channel) => channel === app));
    const again = new LastingRequest(() => this.players.again());
    merge(changed$.pipe(exhaustMap(() => timer(Math.random() * SPREAD))), missed$)
      .pipe(takeUntil(end$))
      .subscribe(() => void again.send());
    end$.pipe(take(1)).subscribe(() => {
      again.end();
      this.players.end();
    });
    this.players.open((page, limit) => this.api.getLeaderboard(app, module, page, limit));
    return this.players.first();
  }

  loadMoreLeaderboard(): void {
    this.players.next();
  }
}

publish('gamificationService', GamificationService);
