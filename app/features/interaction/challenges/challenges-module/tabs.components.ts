import { Component, inject } from '@app/kit';
import '@app/shared/content/compile-html.directive';
import '@app/shared/records/next-page.component';
import '../leaderboard/leaderboard-list.component';
import './challenge-list.component';
import type { ChallengesModuleComponent } from './challenges-module.component';

const require = { game: '^^txGamificationModule' };

@Component({
  selector: 'txGamificationModuleIncomplete',
  require,
  template: `
    <h2 class="tx-visually-hidden" translate="GAMIFICATION_NAV_ITEM_INCOMPLETE"></h2>
    <tx-challenge-list-beta
      challenges="$ctrl.game.getIncompleteChallenges()"
    ></tx-challenge-list-beta>
    <tx-records-notice
      ng-if="$ctrl.game.getIncompleteChallenges().length === 0"
      of="$ctrl.game.records"
      list="challenges"
      empty="GAMIFICATION_USER_FINISHED_ALL"
    ></tx-records-notice>
  `,
})
export class IncompleteTabComponent {
  game!: ChallengesModuleComponent;
}

@Component({
  selector: 'txGamificationModuleCompleted',
  require,
  template: `
    <h2 class="tx-visually-hidden" translate="GAMIFICATION_NAV_ITEM_COMPLETE"></h2>
    <tx-challenge-list-beta
      challenges="$ctrl.game.getCompletedChallenges()"
    ></tx-challenge-list-beta>
    <tx-records-notice
      ng-if="$ctrl.game.getCompletedChallenges().length === 0"
      of="$ctrl.game.records"
      list="{{ $ctrl.list }}"
      empty="GAMIFICATION_USER_NOT_PLAYED"
    ></tx-records-notice>
  `,
})
export class CompletedTabComponent {
  game!: ChallengesModuleComponent;

  /** There are none only once both lists have come. A visitor has none anyway. */
  get list(): string {
    const { lists } = this.game.records;
    const isKnown = lists.challenges === 'loaded' && this.game.isUserAuthenticated();
    return isKnown ? 'completed' : 'challenges';
  }
}

/** What the organiser says about the game. */
@Component({
  selector: 'txGamificationModuleInfo',
  require,
  template: `
    <h2 class="tx-visually-hidden" translate="GAMIFICATION_NAV_ITEM_INFO"></h2>
    <div
      class="tx-card"
      ng-if="$ctrl.presenterBlurb"
      compile-html="$ctrl.presenterBlurb"
      from-organiser
    ></div>
    <p class="tx-empty" ng-if="!$ctrl.presenterBlurb" translate="GAMIFICATION_NO_INFO"></p>
  `,
  style: 'tx-gamification-module-info img { max-width: 100%; height: auto; }',
})
export class InfoTabComponent {
  game!: ChallengesModuleComponent;

  get presenterBlurb(): string {
    return this.game.getChallengeModule()?.presenter_blurb ?? '';
  }
}

@Component({
  selector: 'txGamificationModuleLeaderboard',
  require,
  template: `
    <h2 class="tx-visually-hidden" translate="GAMIFICATION_NAV_ITEM_LEADERBOARD"></h2>
    <tx-gamification-leaderboard-list-beta
      leaderboard="$ctrl.game.leaderboard"
    ></tx-gamification-leaderboard-list-beta>
    <tx-next-page of="$ctrl.players"></tx-next-page>
  `,
})
export class LeaderboardTabComponent {
  game!: ChallengesModuleComponent;
  readonly players = inject('gamificationService').players;
}
