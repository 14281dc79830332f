import { firstValueFrom, Subject } from 'rxjs';
import { ParticipantService } from '@app/data/identity/participant.service';
import { moduleRecords } from '@app/data/loading/records';
import { People, type Person } from '@app/data/people/people.models';
import { Component, derived, inject, lifetime } from '@app/kit';
import { OwnPersonService } from '@app/features/account/profile';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/errors/failures.service';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import type { ChallengeProgress } from '../challenges-api.service';
import {
  $txChallenge,
  $txChallengeModule,
  $txCompletedChallenges,
  type Challenge,
  type ChallengeModule,
  type CompletedChallengeRecord,
  type LeaderboardEntry,
  type PlayingStatus,
} from '../challenges.models';
import { isOpen } from '../challenges.service';
import '../leaderboard.service';
import { isLost } from '../lost-answer';
import { completedBy } from '../own-challenges';
import './game-header.component';
import './game-tab-bar.component';
import style from './challenges-module.component.css';
import template from './challenges-module.component.html';

/** The game of a module: what its tabs and bars show, and trying a code. */
@Component({
  selector: 'txGamificationModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template,
  style,
})
export class ChallengesModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;
  isPlaying?: PlayingStatus;
  progress: ChallengeProgress = { score: 0, rank: 'N/A' };

  readonly game = inject('gamificationService');
  private readonly $state = inject('$state');
  private readonly $translate = inject('$translate');
  private readonly api = inject('gamificationApiService');
  private readonly Game = inject($txChallengeModule);
  private readonly challenges = inject($txChallenge).cache;
  private readonly completed = inject($txCompletedChallenges).cache;
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject('$txGamificationService');
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly own = inject(OwnPersonService);
  private readonly participants = inject(ParticipantService);
  private readonly people = inject(People).cache;
  private readonly routes = inject('GamificationRoutes');
  private readonly status = inject('txGamificationApiService');
  private readonly toasts = inject('$txToast');
  private readonly token = inject('$txAuthToken');
  private readonly transitions = inject('$transitions');
  private readonly unsubscribe$ = new Subject<void>();
  private hasProgress = false;

  readonly records = moduleRecords($txChallengeModule, {
    challenges: (app) => this.fetcher.fetchChallenges(app),
    completed: (app) => this.fetcher.fetchCompletedChallenges(app),
    attempts: (app) => this.fetcher.fetchChallengeAttempts(app),
    progress: () => this.readProgress(),
    status: () => this.readStatus(),
  });

  private readonly done = derived(
    () => [this.completed.query(), this.participants.current()],
    (records, me) => completedBy(me, records),
  );
  private readonly sorted = derived(
    () => [this.getChallengesForModule(), this.getChallengeModule(), this.done()],
    (challenges, settings, done) => {
      const isDone = ({ id }: Challenge) => done.has(id);
      return {
        completed: challenges.filter(isDone),
        incomplete: inOrder(challenges, settings).filter((one) => isOpen(one) && !isDone(one)),
      };
    },
  );

  $onInit(): void {
    this.life.onEnd(() => {
      this.unsubscribe$.next();
      this.unsubscribe$.complete();
    });
    // "Back" leads to the tab that was left.
    const tabs = `${this.routes.GAMIFICATION_MODULE}.*`;
    const stop = this.transitions.onSuccess({ from: tabs, to: tabs }, () => {
      this.navigation.forget();
      this.navigation.stamp();
    });
    this.life.onEnd(() => stop());
    // The leaderboard's tab says when its first page did not come.
    void this.readLeaderboard();
  }

  readLeaderboard(): Promise<void> {
    return this.game
      .initialiseLeaderboard(this.getAppUrl(), this.getModuleId(), this.unsubscribe$)
      .catch(() => undefined);
  }

  get leaderboard(): readonly LeaderboardEntry[] {
    return this.game.leaderboard$.value ?? [];
  }

  loadMoreLeaderboard(): void {
    this.game.loadMoreLeaderboard();
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getChallengeModule(): ChallengeModule | undefined {
    return this.records.record;
  }

  getChallengesForModule(): readonly Challenge[] {
    return this.challenges.query({ module: this.getModuleId() });
  }

  getCompletedChallenges(): readonly Challenge[] {
    return this.sorted().completed;
  }

  getIncompleteChallenges(): readonly Challenge[] {
    return this.sorted().incomplete;
  }

  /**
   * Done and all that can be, in this game or, where the organiser shares the points, in all of the event. What players do
   * not see counts only once it is done.
   */
  getGamesStatus(): string {
    const { completed, incomplete } = this.sorted();
    if (!this.isScoreShared()) return `${completed.length}/${completed.length + incomplete.length}`;
    const done = this.done();
    const all = this.challenges.query().filter((one) => isOpen(one) || done.has(one.id));
    return `${all.filter(({ id }) => done.has(id)).length}/${all.length}`;
  }

  isReady(): boolean {
    return !!this.getChallengeModule();
  }

  isUserAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  /** Until the server has told them, those that the person had when last seen. */
  getPoints(): number {
    return this.hasProgress ? this.progress.score : (this.token.getPerson()?.challenge_score ?? 0);
  }

  isUserPlaying(): boolean {
    return !!this.isPlaying?.playing;
  }

  isScoreShared(): boolean {
    return !!this.getChallengeModule()?.share_stats_for_all;
  }

  getUser(): Person | undefined {
    const own = this.token.getPerson();
    return this.people.single(own?.id) ?? own;
  }

  /**
   * Tries a code against all challenges here, and shows what came of it. One that fits none left was solved before. False
   * when nobody has judged it.
   */
  async submitAnswerForAll({ code }: { code?: string }): Promise<boolean> {
    const response = await this.tryCode(code);
    if (response && isLost(response)) {
      this.failures.tell(response);
      return false;
    }
    if (!response) {
      const done = this.$translate.instant('GAMIFICATION_NAV_ITEM_COMPLETE');
      void this.toasts.success(`${code}: ${done}`);
      // On another device, or its reply was lost: this screen may not know yet.
      this.records.again();
    }
    // Who has gone elsewhere meanwhile stays there.
    else if (await this.life.stays()) {
      void this.$state.go(this.routes.CHALLENGE_RESPONSE, { response }, { location: 'replace' });
    }
    return true;
  }

  private async tryCode(code?: string): Promise<unknown> {
    const app = this.getAppUrl();
    try {
      const { data } = await this.Game.attemptAll(app, this.getModuleId(), code);
      const completed: CompletedChallengeRecord[] = data ? [data].flat() : [];
      this.completed.push(completed, app);
      return completed[0];
    } catch (failure) {
      return failure;
    }
  }

  /** With the lists each time: codes may be found on another device, and others play on. */
  private async readProgress(): Promise<void> {
    if (!this.isUserAuthenticated()) return;
    const progress$ = this.api.getMyProgress(this.getAppUrl(), this.getModuleId());
    this.progress = (await firstValueFrom(progress$)) ?? this.progress;
    this.hasProgress = true;
  }

  /** Likewise. Opened by its address, the page reads the profile after the screen. */
  private async readStatus(): Promise<void> {
    if (!this.isUserAuthenticated()) return;
    const person = await this.own.ready();
    if (!person) return;
    const { data } = await this.status.getIsUserPlaying(
      this.getAppUrl(),
      this.getModuleId(),
      person.id,
    );
    this.isPlaying = data;
  }

  private getModuleId(): number {
    return this.txModule.getModule().id;
  }
}

/** As the organiser has put them, where that was done by hand. */
function inOrder(challenges: readonly Challenge[], settings?: ChallengeModule) {
  if (settings?.challenge_ordering?.order_by !== 'custom') return challenges;
  const known = new Map(challenges.map((challenge) => [challenge.id, challenge]));
  return [...new Set(settings.challenges)]
    .map((id) => known.get(id))
    .filter((challenge) => challenge !== undefined);
}
