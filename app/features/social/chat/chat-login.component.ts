import { Component } from '@app/kit';
import type { AppComponent } from '@app/shell/app/app.component';

/** What visitors see in place of chats. */
@Component({
  selector: 'txChatLogin',
  require: { txApp: '^^txApp' },
  template: `
    <section class="tx-empty">
      <p translate="AGENDA_SESSION_CHAT_TAB_NOT_AUTHED"></p>
      <button
        type="button"
        class="tx-button is-primary"
        ng-click="$ctrl.txApp.login()"
        translate="APP_SIDEBAR_RIGHT_LOGIN"
      ></button>
    </section>
  `,
})
export class ChatLoginComponent {
  txApp!: Pick<AppComponent, 'login'>;
}
