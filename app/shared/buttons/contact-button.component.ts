import { Component, inject } from '@app/kit';
import { contactUrl, parseAddress, wholeAddress } from '@app/data/requests/addresses';
import type { TranslationKey } from '@app/shared/languages/languages';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';

type Kind = 'email' | 'phone' | 'website';

const looks: Record<Kind, { icon: string; text: TranslationKey; scheme?: 'mailto' | 'tel' }> = {
  email: { icon: 'email', text: 'PEOPLE_BUTTON_EMAIL', scheme: 'mailto' },
  phone: { icon: 'phone', text: 'PEOPLE_BUTTON_PHONE', scheme: 'tel' },
  website: { icon: 'tx_web', text: 'PEOPLE_BUTTON_WEBSITE' },
};

/** Reaches a person or company: `<tx-contact-button kind="email" value="$ctrl.person.email">`. */
@Component({
  selector: 'txContactButton',
  inputs: { kind: '@', value: '<' },
  template: `
    <button class="tx-action" type="button" ng-if="$ctrl.value" ng-click="$ctrl.openTargetedLink()">
      <tx-icon name="{{ $ctrl.look.icon }}"></tx-icon>
      <span>{{ $ctrl.look.text | translate }}</span>
    </button>
  `,
  style: 'tx-contact-button:not(:has(button)) { display: none; }',
})
export class ContactButtonComponent {
  kind!: Kind;
  value?: string | null;

  private readonly links = inject(UrlHandlerService);

  get look() {
    return looks[this.kind];
  }

  openTargetedLink(): void {
    const { scheme } = this.look;
    const value = this.value ?? '';
    const link = scheme ? contactUrl(scheme, value) : wholeAddress(value);
    // Any other scheme would have the phone open another of its apps.
    if (/^(https?|mailto|tel):$/.test(parseAddress(link)?.protocol ?? '')) this.links.open(link);
  }
}
