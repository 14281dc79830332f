import { Component, inject } from '@app/kit';
import style from './game-tabs.component.css';

/** A tab of the game: `<tx-challenge-tab-bar-item icon="info" text="GAMIFICATION_NAV_ITEM_INFO" active="..">`. */
@Component({
  selector: 'txChallengeTabBarItem',
  inputs: { icon: '@', text: '@', active: '<?', opened: '<?' },
  template: `
    <button
      class="tx-action"
      type="button"
      ng-class="{ 'is-active': $ctrl.active, 'is-opened': $ctrl.opened }"
      aria-current="{{ $ctrl.active ? 'page' : undefined }}"
      aria-expanded="{{ $ctrl.opened === undefined ? undefined : $ctrl.opened }}"
    >
      <tx-icon name="{{ $ctrl.icon }}"></tx-icon>
      <span translate="{{ $ctrl.text }}"></span>
    </button>
  `,
})
export class GameTabComponent {
  icon!: string;
  text!: string;
  active?: boolean;
  opened?: boolean;
}

/**
 * The ways through the game. `on-enter-code` is called from the one in the middle, which is there when a code may be
 * tried against all challenges at once.
 */
@Component({
  selector: 'txChallengeTabs',
  inputs: { opened: '<?', onEnterCode: '&' },
  require: { game: '^^txGamificationModule' },
  template: `
    <tx-challenge-tab-bar-item
      ng-repeat="tab in $ctrl.tabs"
      ng-if="tab.state || $ctrl.game.getChallengeModule().allow_answer_all"
      class="{{ tab.state ? '' : 'enter-code' }}"
      icon="{{ tab.icon }}"
      text="{{ tab.text }}"
      active="$ctrl.isActive(tab.state)"
      opened="tab.state ? undefined : $ctrl.opened"
      ng-click="$ctrl.open(tab.state)"
    ></tx-challenge-tab-bar-item>
  `,
  style,
})
export class GameTabsComponent {
  opened?: boolean;
  onEnterCode!: () => void;

  private readonly $state = inject('$state');
  private readonly routes = inject('GamificationRoutes');
  readonly tabs = [
    {
      icon: 'assignment_turned_in',
      text: 'GAMIFICATION_NAV_ITEM_COMPLETE',
      state: this.routes.GAMIFICATION_MODULE_COMPLETE,
    },
    {
      icon: 'assignment',
      text: 'GAMIFICATION_NAV_ITEM_INCOMPLETE',
      state: this.routes.GAMIFICATION_MODULE_INCOMPLETE,
    },
    { icon: 'touch_app', text: 'GAMIFICATION_NAV_ITEM_ENTER_CODE' },
    {
      icon: 'format_list_numbered',
      text: 'GAMIFICATION_NAV_ITEM_LEADERBOARD',
      state: this.routes.GAMIFICATION_MODULE_LEADERBOARD,
    },
    {
      icon: 'info',
      text: 'GAMIFICATION_NAV_ITEM_INFO',
      state: this.routes.GAMIFICATION_MODULE_INFO,
    },
  ];

  isActive(state?: string): boolean {
    return !!state && this.$state.current.name === state;
  }

  open(state?: string): void {
    if (state) void this.$state.go(state);
    else this.onEnterCode();
  }
}
