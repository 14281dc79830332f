import { Component } from '@app/kit';
import '@app/shared/images/image-cache.directive';
import '@app/shared/theme/colors.directive';
import type { CompanyRecord } from '../companies.models';

/** Parts that no screen places yet, for those who build one that does. */

/** A company's logo in a small box, or its name: `<tx-company-logo company="..">`. */
@Component({
  selector: 'txCompanyLogo',
  inputs: { company: '<?' },
  require: { txApp: '?^^txApp' },
  template: `
    <div
      ng-class="{ 'has-logo': $ctrl.getImageId() }"
      tx-colors="$ctrl.getColors()"
      img-cache
      ic-bg="{{ $ctrl.getImageId() }}"
    >
      <strong ng-if="!$ctrl.getImageId()">{{ $ctrl.getLabel() }}</strong>
    </div>
  `,
  style: `
    tx-company-logo > div {
      display: grid;
      place-items: center;
      width: 12em;
      height: 4em;
      border: 2px solid;
      background: center / contain no-repeat;
      text-align: center;

      &.has-logo { border: 0; }
      > strong { font-size: 150%; }
    }
  `,
})
export class CompanyLogoComponent {
  company?: Pick<CompanyRecord, 'app' | 'company_name' | 'logo'>;

  getAppUrl(): string | undefined {
    return this.company?.app;
  }

  getColors(): Record<string, string> | undefined {
    if (this.getImageId()) return undefined;
    return { 'border-color': 'accent', background: 'background', color: 'accent' };
  }

  getImageId(): string | null | undefined {
    return this.company?.logo;
  }

  getLabel(): string | undefined {
    return this.company?.company_name;
  }
}

@Component({
  selector: 'txCompanyCardTabBar',
  transclude: true,
  template: '<div class="tx-tab-bar" ng-transclude></div>',
})
export class CompanyCardTabBarComponent {}

@Component({
  selector: 'txCompanyCardTabBarItem',
  inputs: { icon: '@', text: '@' },
  template: `
    <button class="tx-action" type="button">
      <tx-icon name="{{ $ctrl.icon }}"></tx-icon>
      <span>{{ $ctrl.text }}</span>
    </button>
  `,
})
export class CompanyCardTabBarItemComponent {
  icon!: string;
  text!: string;
}
