import { Component, inject, lifetime } from '@app/kit';
import '../code/enter-code.component';
import type { ChallengesModuleComponent } from './challenges-module.component';
import './game-tabs.component';
import style from './game-tab-bar.component.css';
import template from './game-tab-bar.component.html';

/** The ways through the game at the bottom of a phone, in reach of a thumb; a code is typed above them. */
@Component({
  selector: 'txGamificationModuleTabBar',
  require: { txApp: '^^txApp', game: '^^txGamificationModule' },
  template,
  style,
})
export class GameTabBarComponent {
  game!: ChallengesModuleComponent;
  expanded = false;

  private readonly $state = inject('$state');
  private readonly host = inject('$element')[0]!;
  private readonly life = lifetime();
  private readonly routes = inject('LoginRoutes');

  toggleExpansion(): void {
    this.expanded = !this.expanded;
    // The field is drawn by then.
    if (this.expanded) this.life.after(0, () => this.host.querySelector('input')?.focus());
  }

  async submitAnswer(answer: { code: string }): Promise<boolean> {
    const isJudged = await this.game.submitAnswerForAll(answer);
    if (isJudged) this.expanded = false;
    return isJudged;
  }

  login(): void {
    void this.$state.go(this.routes.LOGIN);
  }
}
