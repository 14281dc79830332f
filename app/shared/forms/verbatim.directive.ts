import { Directive, inject } from '@app/kit';

/** `<input tx-verbatim />` is for codes, addresses and names of accounts: no keyboard changes what is typed. */
@Directive({ selector: 'txVerbatim' })
export class VerbatimDirective {
  constructor() {
    const field = inject('$element')[0]!;
    field.setAttribute('autocapitalize', 'off');
    field.setAttribute('autocorrect', 'off');
    field.setAttribute('spellcheck', 'false');
  }
}
