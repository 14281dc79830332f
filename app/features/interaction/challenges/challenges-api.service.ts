import { inject, Injectable } from '@angular/core';
import type { IHttpPromise } from 'angular';
import type { Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import type { Page } from '@app/data/loading/pages';
import { HttpClient } from '@app/data/requests/http-client';
import { inject as olderInject, Injectable as OlderInjectable, publish } from '@app/kit';
import { $txChallengeModule, type LeaderboardEntry, type PlayingStatus } from './challenges.models';

declare module '@app/kit' {
  interface Services {
    gamificationApiService: GamificationApiService;
    txGamificationApiService: PlayingStatusService;
  }
}

/** How the signed-in person stands in a game. */
export interface ChallengeProgress {
  score: number;
  rank: number | string;
}

@Injectable({ providedIn: 'root' })
export class GamificationApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  getLeaderboard(
    app: string,
    module: number,
    page: number,
    limit: number,
  ): Observable<Page<LeaderboardEntry>> {
    const path = this.url('leaderboard/table/', app, module);
    return this.http.get(`${path}?offset=${page * limit}&limit=${limit}`);
  }

  /** Nothing for who has not played yet. */
  getMyProgress(app: string, module: number): Observable<ChallengeProgress | null> {
    return this.http.get(this.url('my-progress/', app, module));
  }

  private url(path: string, app: string, module: number): string {
    return this.environment.url(`apps/:app/modules/:module/challenge/${path}`, { app, module });
  }
}

publish('gamificationApiService', GamificationApiService);

@OlderInjectable('txGamificationApiService')
export class PlayingStatusService {
  private readonly Game = olderInject($txChallengeModule);

  getIsUserPlaying(app: string, module: number, person: number): IHttpPromise<PlayingStatus> {
    return this.Game.isPersonPlaying(app, module, person);
  }
}
