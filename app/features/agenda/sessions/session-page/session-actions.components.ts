import feedback from '@material-design-icons/svg/filled/feedback.svg';
import help from '@material-design-icons/svg/filled/help.svg';
import note from '@material-design-icons/svg/filled/note.svg';
import poll from '@material-design-icons/svg/filled/poll.svg';
import { Component } from '@app/kit';
import { drawings } from '@app/shared/icons/drawings';
import type { TranslationKey } from '@app/shared/languages/languages';
import type { SessionPageComponent } from './session-page.component';

// As part of the scripts the icons show without a network, too.
Object.assign(drawings, { feedback, help, note, poll });

/** What can be done with a session. All but its name may change at any time. */
export interface SessionAction {
  text: TranslationKey;
  /** Where it is not the table's. */
  english?: string;
  icon(): string;
  isShown?(): boolean;
  isLoading?(): boolean;
  /** For what is switched on and off. */
  isPressed?(): boolean;
  run(): void;
}

const require = { page: '^^txAgendaSession' };

const items = `
  <tx-agenda-session-tab-bar-item
    ng-repeat="action in $ctrl.page.actions"
    ng-if="!action.isShown || action.isShown()"
    action="action"
  ></tx-agenda-session-tab-bar-item>
`;

/** A session's actions above its page, on a wide one. */
@Component({
  selector: 'txAgendaSessionHeader',
  require,
  template: `<div>${items}</div>`,
  style: `
    :is(tx-agenda-session-header, tx-agenda-session-tab-bar > .tx-tab-bar) {
      background: var(--tx-primary);
      color: var(--tx-on-primary);

      /* On a colour, the usual mark of the focus may not be seen. */
      button:focus-visible { outline-color: currentColor; outline-offset: -2px; }

      /* Nor may the accent colour, which is often much the same. */
      .tx-action[aria-pressed='true'] {
        &::before { background: currentColor; }
        > :first-child { color: var(--tx-primary); }
      }
    }

    tx-agenda-session-header {
      > div {
        display: flex;
        justify-content: space-around;
        max-width: 760px;
        margin-inline: auto;
      }

      @media (max-width: 959px) { display: none; }
    }
  `,
})
export class SessionHeaderComponent {
  readonly page!: SessionPageComponent;
}

/** The same below its page, on a phone. */
@Component({
  selector: 'txAgendaSessionTabBar',
  require,
  template: `<div class="tx-tab-bar">${items}</div>`,
  style: `
    tx-agenda-session-tab-bar > .tx-tab-bar {
      /* Where letters are larger than usual. */
      overflow-x: auto;

      /* Five have to fit with whole words, in any language. */
      > * {
        flex: 1 1 0;
        min-width: min-content;
        word-break: keep-all;
      }
    }
  `,
})
export class SessionTabBarComponent {
  readonly page!: SessionPageComponent;
}

@Component({
  selector: 'txAgendaSessionTabBarItem',
  inputs: { action: '<' },
  template: `
    <button
      type="button"
      class="tx-action"
      ng-attr-aria-pressed="{{ $ctrl.action.isPressed() }}"
      ng-click="$ctrl.action.run()"
    >
      <tx-icon ng-if="!$ctrl.action.isLoading()" name="{{ $ctrl.action.icon() }}"></tx-icon>
      <span class="tx-progress" ng-if="$ctrl.action.isLoading()"></span>
      <span>{{ $ctrl.action.text | unlessEnglish: $ctrl.action.english }}</span>
    </button>
  `,
  style: `
    /* The icons keep one line, also where a text needs two. */
    tx-agenda-session-tab-bar-item > .tx-action {
      row-gap: 2px;
      align-content: flex-start;
      width: 100%;
      min-width: 0;
      padding-inline: 2px;
      /* Some of the texts are written so, others are not. */
      font-size: clamp(min(0.625rem, 3.4vw), 2.8vw, 0.75rem);
      text-transform: uppercase;
    }

    tx-agenda-session-tab-bar-item .tx-progress {
      width: 24px;
      height: 24px;
      margin: 0;
      border-color: transparent;
      border-top-color: currentColor;
    }
  `,
})
export class SessionActionComponent {
  action!: SessionAction;
}
