import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { ReactiveFormsModule, type FormControl } from '@angular/forms';
import { TranslatePipe } from '@ngx-translate/core';

@Component({
  selector: 'tx-search-input',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [ReactiveFormsModule, TranslatePipe],
  template: `
    <input
      type="search"
      enterkeyhint="search"
      [formControl]="search()"
      [placeholder]="'SHARED_SEARCH' | translate"
      [attr.aria-label]="'SHARED_SEARCH' | translate"
    />
  `,
  styles: `
    input {
      width: 100%;
      min-height: var(--tx-touch);
      padding-inline: var(--tx-space-3);
      border: 1px solid var(--tx-line-strong);
      border-radius: var(--tx-radius-m);
      background: var(--tx-surface);
    }
  `,
})
export class SearchInputComponent {
  readonly search = input.required<FormControl<string | null>>();
}

/** The search field above a list in an Angular screen. */
@Component({
  selector: 'tx-search-bar',
  changeDetection: ChangeDetectionStrategy.OnPush,
  imports: [SearchInputComponent],
  template: `<tx-search-input [search]="search()" />`,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: center;
      height: 65px;
      margin-bottom: 0.5em;
      padding-inline: var(--tx-space-4);
      background: var(--tx-surface);
    }

    tx-search-input {
      flex: 1;
      /* As wide as the list below. */
      max-width: calc(760px - 2 * var(--tx-space-4));
    }
  `,
})
export class SearchBarComponent {
  readonly search = input.required<FormControl<string | null>>();
}
