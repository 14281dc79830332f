import { ParticipantService } from '@app/data/identity/participant.service';
import { singleRecord } from '@app/data/loading/records';
import { Component, derived, inject, lifetime } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/errors/failures.service';
import {
  $txChallenge,
  $txChallengeAttempt,
  $txCompletedChallenges,
  type Challenge,
  type CompletedChallengeRecord,
} from '../challenges.models';
import '../code/enter-code.component';
import { isLost } from '../lost-answer';
import { completedBy } from '../own-challenges';
import template from './challenge.component.html';
import style from './challenge.component.css';

/** A challenge, and where its code is typed. */
@Component({
  selector: 'txChallenge',
  inputs: { challengeId: '<' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class ChallengeComponent {
  challengeId!: number;
  txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  code = '';
  submitting = false;

  private readonly $state = inject('$state');
  private readonly Challenge = inject($txChallenge);
  private readonly attempts = inject($txChallengeAttempt).cache;
  private readonly completed = inject($txCompletedChallenges).cache;
  private readonly failures = inject('$txFailures');
  private readonly fetcher = inject('$txGamificationService');
  private readonly login = inject('LoginRoutes');
  private readonly navigation = inject('$txNavigation');
  private readonly participants = inject(ParticipantService);
  private readonly routes = inject('GamificationRoutes');
  private readonly token = inject('$txAuthToken');

  private readonly life = lifetime();

  readonly records = singleRecord(
    $txChallenge,
    inject('$uiRouterGlobals').params['challengeId'] as string,
    {
      attempts: (app) => this.fetcher.fetchChallengeAttempts(app),
      completed: (app) => this.fetcher.fetchCompletedChallenges(app),
    },
  );
  private readonly own = derived(
    () => [this.completed.query(), this.participants.current()],
    (records, me) => completedBy(me, records),
  );

  $onInit(): void {
    this.navigation.stamp();
  }

  get challenge(): Challenge | undefined {
    return this.records.record;
  }

  isReady(): boolean {
    return !!this.challenge;
  }

  isUserAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }

  isCompleted(): boolean {
    return !!this.getCompleted();
  }

  isLimitReached(): boolean {
    const limit = this.challenge?.attempts_limit ?? 0;
    return limit > 0 && this.countAttempts() >= limit;
  }

  canAnswer(): boolean {
    return this.isUserAuthenticated() && !this.isCompleted() && !this.isLimitReached();
  }

  getChallengeCompleteDate(): string | undefined {
    return this.getCompleted()?.date_created;
  }

  getTimezone(): string | undefined {
    return this.txApp.getApp()?.timezone;
  }

  /** One answer at a time: each uses up an attempt. False when nobody has judged it. */
  async onSubmit(code = ''): Promise<boolean> {
    if (this.submitting) return false;
    this.submitting = true;
    // With this one, of which a message may tell before its answer comes.
    const attempts = this.countAttempts() + 1;
    const response = await this.answer(code.trim().toLowerCase());
    if (isLost(response)) {
      this.submitting = false;
      this.failures.tell(response);
      // Perhaps only its reply: then the lists have what came of it.
      this.records.again();
      return false;
    }
    // Who has gone elsewhere meanwhile stays there.
    const stays = await this.life.stays();
    this.submitting = false;
    if (!stays) return true;
    const { challengeId } = this;
    void this.$state.go(
      this.routes.CHALLENGE_RESPONSE,
      { response, challengeId, attempts },
      { location: 'replace' },
    );
    return true;
  }

  onClickLogin(): void {
    void this.$state.go(this.login.LOGIN);
  }

  private countAttempts(): number {
    const { person } = this.participants.current();
    if (person === null) return 0;
    return this.attempts.query({ person, challenge: this.challengeId }).length;
  }

  private async answer(code: string): Promise<unknown> {
    const app = this.txApp.getUrlName();
    const answer = { app, id: this.challengeId, code, noToast: true };
    try {
      const completed = await this.Challenge.post({}, answer).$promise;
      this.completed.push(completed, app);
      return completed;
    } catch (failure) {
      return failure;
    }
  }

  private getCompleted(): CompletedChallengeRecord | undefined {
    return this.own().get(this.challengeId);
  }
}
