import { fullName } from '@app/data/people/people.models';
import { Component, inject } from '@app/kit';
import '@app/shared/people/person-icon.component';
import { ChallengeAnswerDialog } from '../code/answer-dialog.service';
import type { ChallengesModuleComponent } from './challenges-module.component';
import './game-tabs.component';
import style from './game-header.component.css';
import template from './game-header.component.html';

/** How the signed-in person stands; on wide screens also the ways through the game. */
@Component({
  selector: 'txGamificationModuleHeader',
  require: { txApp: '^^txApp', game: '^^txGamificationModule' },
  template,
  style,
})
export class GameHeaderComponent {
  game!: ChallengesModuleComponent;

  private readonly $state = inject('$state');
  private readonly dialogs = inject(ChallengeAnswerDialog);
  private readonly login = inject('LoginRoutes');

  getGamesStatus(): string {
    return this.game.getGamesStatus();
  }

  getUserFullName(): string {
    const { first_name, last_name } = this.game.getUser() ?? {};
    return fullName(first_name, last_name);
  }

  getUserPoints(): number {
    return this.game.getPoints();
  }

  getUserRank(): number | string {
    return this.game.isUserPlaying() ? this.game.progress.rank : 'N/A';
  }

  async openAnswerDialog(): Promise<void> {
    let answer = await this.dialogs.show();
    // A code that did not get through is still there to be sent again.
    while (answer && !(await this.game.submitAnswerForAll(answer))) {
      answer = await this.dialogs.show(answer.code);
    }
  }

  onClickLogin(): void {
    void this.$state.go(this.login.LOGIN);
  }
}
