import type { IHttpResponse } from 'angular';
import { Component, inject, lifetime } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';
import { $txChallenge, type CompletedChallengeRecord } from '../challenges.models';
import template from './challenge-response.component.html';
import style from './challenge-response.component.css';

/** What a failed answer comes with: the server's words, and the answer that was sent. */
type Failure = Partial<IHttpResponse<{ detail?: string; last_attempt?: boolean } | null>>;

/** How long a success, or the last attempt, is shown. */
const PAUSE = 3000;

const REPLACE = { location: 'replace' } as const;

interface Action {
  icon: string;
  text: string;
  run(): void;
}

interface Panel {
  icon: string;
  title: string;
  message: string;
  actions: readonly Action[];
}

/** What came of an answer: points, another try, or a reason. */
@Component({
  selector: 'txChallengeResponse',
  inputs: { response: '<', challengeId: '<?', attempts: '<?' },
  require: { txApp: '^^txApp' },
  template,
  style,
})
export class ChallengeResponseComponent {
  /** Nothing after a reload: it is no part of the address. */
  response?: Partial<CompletedChallengeRecord> & Failure;
  /** Absent after a try against all challenges. */
  challengeId?: number;
  /** How often this challenge was tried, with this answer. */
  attempts?: number | null;
  txApp!: Pick<AppComponent, 'getUrlName'>;
  limit_reached = false;
  panel?: Panel;

  private readonly $state = inject('$state');
  private readonly challenges = inject($txChallenge).cache;
  private readonly fetcher = inject('$txGamificationService');
  private readonly life = lifetime();
  private readonly login = inject('LoginRoutes');
  private readonly navigation = inject('$txNavigation');
  private readonly routes = inject('GamificationRoutes');

  $onInit(): void {
    if (!this.response) {
      // "Back" has come here from a later screen, which must not open once more.
      this.navigation.back(REPLACE);
      return;
    }
    const isLast = this.isLimitReached();
    if (this.response.status === 422) {
      this.limit_reached = isLast;
      this.fetcher.fetchChallengeAttempts(this.txApp.getUrlName()).catch(() => undefined);
    }
    if (isLast || this.isResponseSuccessful()) {
      this.life.after(PAUSE, () => this.goBack());
    }
    this.panel = this.getPanel();
  }

  isResponseSuccessful(): boolean {
    return this.response?.id !== undefined;
  }

  isResponseWrong(): boolean {
    return this.response?.status === 422 && !this.isLastAttempt();
  }

  isResponseLimit(): boolean {
    return this.response?.status === 403 || this.isLastAttempt();
  }

  isResponseUnauthorised(): boolean {
    return this.response?.status === 401;
  }

  isLimitReached(): boolean {
    const limit = this.challenges.single(this.challengeId)?.attempts_limit ?? 0;
    return limit > 0 && (this.attempts ?? 0) >= limit;
  }

  onClickAnswerAgain(): void {
    const { id } = (this.response?.config?.data as { id?: number } | undefined) ?? {};
    if (id) void this.$state.go(this.routes.CHALLENGE, { challengeId: id }, REPLACE);
    else this.goBackToChallenge();
  }

  onClickShowAllGames(): void {
    this.goBack();
  }

  onClickLogin(): void {
    void this.$state.go(this.login.LOGIN, {}, REPLACE);
  }

  /** To the game. The challenge's own page lies before it. */
  goBack(): void {
    if (this.challengeId) this.navigation.back(REPLACE);
    else this.goBackToChallenge();
  }

  goBackToChallenge(): void {
    this.navigation.restore(REPLACE);
  }

  private getPanel(): Panel {
    const all = {
      icon: 'stars',
      text: 'GAMIFICATION_ALL_CHALLENGES',
      run: () => this.onClickShowAllGames(),
    };
    if (this.isResponseSuccessful()) {
      return {
        icon: 'stars',
        title: 'GAMIFICATION_CONGRATULATION',
        message: 'GAMIFICATION_COMPLETED_CHALLENGE_MESSAGE',
        actions: [],
      };
    }
    if (this.isResponseWrong()) {
      const again = {
        icon: 'arrow_back',
        text: 'GAMIFICATION_TRY_AGAIN',
        run: () => this.onClickAnswerAgain(),
      };
      return {
        icon: 'thumb_down',
        title: 'GAMIFICATION_TRY_AGAIN',
        message: 'GAMIFICATION_INCORRECT_CAPS',
        actions: [again, all],
      };
    }
    if (this.isResponseLimit()) {
      return {
        icon: 'thumb_down',
        title: 'GAMIFICATION_ATTEMPT_LIMIT_EXCEEDED',
        message: 'GAMIFICATION_ATTEMPT_LIMIT_EXCEEDED_MESSAGE',
        actions: [all],
      };
    }
    if (this.isResponseUnauthorised()) {
      const login = {
        icon: 'lock_open',
        text: 'GAMIFICATION_LOG_IN_TO_PLAY',
        run: () => this.onClickLogin(),
      };
      return {
        icon: 'lock',
        title: 'GAMIFICATION_UNAUTHORISED',
        message: 'GAMIFICATION_UNAUTHORISED_MESSAGE',
        actions: [login],
      };
    }
    return {
      icon: 'new_releases',
      title: 'GAMIFICATION_ERROR',
      // A refusal says why: the challenge may be closed by now.
      message:
        (this.response?.status === 400 && this.response.data?.detail) ||
        'GAMIFICATION_ERROR_MESSAGE',
      actions: [all],
    };
  }

  private isLastAttempt(): boolean {
    const { data, status } = this.response ?? {};
    return status === 422 && !!data?.last_attempt && this.limit_reached;
  }
}
