import { ChangeDetectionStrategy, Component, CUSTOM_ELEMENTS_SCHEMA, input } from '@angular/core';
import { ReactiveFormsModule, type FormControl } from '@angular/forms';
import { TranslatePipe } from '../../languages/translate.pipe';

@Component({
  selector: 'tx-search-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, TranslatePipe],
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  template: `
    <tx-icon name="search" />
    <input
      type="search"
      enterkeyhint="search"
      [formControl]="search()"
      [placeholder]="'SHARED_SEARCH' | translate"
      [attr.aria-label]="'SHARED_SEARCH' | translate"
    />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      gap: var(--tx-space-2);
      height: 100%;
      padding-inline: var(--tx-space-3);
      color: var(--tx-ink-soft);
    }

    :host:focus-within {
      box-shadow: inset 0 -2px var(--tx-primary-ink);
    }

    input {
      flex: 1;
      min-width: 0;
      height: var(--tx-touch);
      border: 0;
      outline: 0;
      background: transparent;
      color: var(--tx-ink);
    }
  `,
})
export class SearchInputComponent {
  readonly search = input.required<FormControl<string | null>>();
}

/** The search field above a list in an Angular screen. Like `<tx-search>` it stays there while the rows scroll. */
@Component({
  selector: 'tx-search-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SearchInputComponent],
  template: `<tx-search-input [search]="search()" />`,
  styles: `
    :host {
      position: sticky;
      top: 0;
      z-index: 1;
      display: flex;
      justify-content: center;
      border-bottom: 1px solid var(--tx-line);
      background: var(--tx-surface);
    }

    tx-search-input {
      flex: 1;
      min-width: 0;
      /* As wide as the list below. */
      max-width: 760px;
    }
  `,
})
export class SearchBarComponent {
  readonly search = input.required<FormControl<string | null>>();
}
