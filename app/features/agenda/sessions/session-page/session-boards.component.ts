import { Component, inject } from '@app/kit';
import '@app/features/interaction/questions';
import { Qanda } from '@app/features/interaction/questions/questions.models';
import type { SessionPageComponent } from './session-page.component';

/** All boards of questions of a session. No page places it yet: the session's own board has a button there. */
@Component({
  selector: 'txAgendaSessionQandas',
  require: { page: '^^txAgendaSession' },
  template: `
    <section ng-if="$ctrl.getBoards().length > 0">
      <h2 translate="AGENDA_SESSION_QANDA"></h2>
      <div class="tx-list">
        <tx-qanda-list-item
          ng-repeat="board in $ctrl.getBoards() track by board.id"
          qanda="board"
        ></tx-qanda-list-item>
      </div>
    </section>
  `,
})
export class SessionBoardsComponent {
  private readonly boards = inject(Qanda).cache;
  private readonly page!: SessionPageComponent;

  getBoards() {
    const { sessionId: session, txApp } = this.page;
    return this.boards.query({ app: txApp.getUrlName(), session });
  }
}
