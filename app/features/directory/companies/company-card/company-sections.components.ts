import { Component, derived, inject } from '@app/kit';
import '@app/features/account/custom-fields';
import '@app/features/agenda/documents';
import '@app/features/directory/people';
import '@app/shared/content/compile-html.directive';
import { linksOf } from '@app/shared/social-media/social-links';
import '@app/shared/social-media/social-media.component';
import {
  CompanyGroup,
  type CompanyGroupRecord,
  type CompanySocialInfoRecord,
} from '../companies.models';
import '../if-company-field-visible.directive';
import type { CompanyCardComponent } from './company-card.component';

const require = { card: '^^txCompanyCard' };

/** A part of a company's card. One without content takes no room. */
abstract class CompanySection {
  protected readonly card!: CompanyCardComponent;
}

@Component({
  selector: 'txCompanyCardGroups',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.hasGroups()" if-company-field-visible="groups">
      <h2 translate="COMPANIES_COMPANY_GROUPS"></h2>
      <ul class="chips">
        <li class="tx-chip" ng-repeat="group in $ctrl.getGroups() track by group.uuid">
          <span>{{ group.label }}</span>
        </li>
      </ul>
    </section>
  `,
  style: `
    tx-company-card-groups .chips {
      display: flex;
      flex-wrap: wrap;
      min-height: 28px;
      gap: var(--tx-space-2);

      > li {
        max-width: 100%;
        background: var(--tx-accent);
        color: var(--tx-on-accent);

        > span {
          overflow: hidden;
          text-overflow: ellipsis;
          white-space: nowrap;
        }
      }
    }
  `,
})
export class CompanyGroupsComponent extends CompanySection {
  private readonly groups = inject(CompanyGroup).cache;

  readonly getGroups = derived(
    () => [this.groups.query(), this.card.getCompany()?.groups],
    (all, own = []): readonly CompanyGroupRecord[] => all.filter(({ uuid }) => own.includes(uuid)),
  );

  /** The event's groups may come after the card: these have their place by then. */
  hasGroups(): boolean {
    const isKnown = this.groups.query().length > 0;
    return (isKnown ? this.getGroups() : (this.card.getCompany()?.groups ?? [])).length > 0;
  }
}

@Component({
  selector: 'txCompanyAbout',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.getAbout()" if-company-field-visible="about">
      <h2 translate="COMPANIES_COMPANY_ABOUT"></h2>
      <div compile-html="$ctrl.getAbout()" from-organiser></div>
    </section>
  `,
})
export class CompanyAboutComponent extends CompanySection {
  getAbout(): string | undefined {
    return this.card.getAbout();
  }
}

@Component({
  selector: 'txCompanyCardAddress',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.hasAddress()" if-company-field-visible="address">
      <h2 translate="COMPANIES_COMPANY_ADDRESS"></h2>
      <p>
        <bdi>{{ $ctrl.getAddress() }}</bdi>
      </p>
    </section>
  `,
  style: 'tx-company-card-address bdi { white-space: pre-line; }',
})
export class CompanyAddressComponent extends CompanySection {
  hasAddress(): boolean {
    return !!this.getAddress();
  }

  getAddress(): string | undefined {
    return this.card.getCompany()?.address;
  }
}

@Component({
  selector: 'txCompanyCustomFields',
  require,
  template: `
    <tx-custom-fields field-type="companies" object-id="$ctrl.card.companyId">
      <tx-custom-fields-list></tx-custom-fields-list>
    </tx-custom-fields>
  `,
})
export class CompanyCustomFieldsComponent extends CompanySection {}

@Component({
  selector: 'txCompanyRepresentatives',
  require,
  template: `
    <section ng-if="$ctrl.card.getRepresentatives().length > 0">
      <h2 translate="COMPANIES_COMPANY_REPRESENTATIVES"></h2>
      <tx-people-list-beta people="$ctrl.card.getRepresentatives()"></tx-people-list-beta>
    </section>
  `,
})
export class CompanyRepresentativesComponent extends CompanySection {}

@Component({
  selector: 'txCompanySocialMedia',
  require,
  template: `
    <section class="tx-card" ng-if="$ctrl.isSomeSocialMediaVisible()">
      <h2 translate="COMPANIES_COMPANY_SOCIALMEDIA"></h2>
      <div class="tx-social-row">
        <tx-social-media
          ng-repeat="entry in $ctrl.getSocialMedia() track by entry.uuid"
          ng-if="$ctrl.getSocialInfoVisibility(entry)"
          social-media="entry"
        ></tx-social-media>
      </div>
    </section>
  `,
})
export class CompanySocialMediaComponent extends CompanySection {
  getSocialMedia(): readonly CompanySocialInfoRecord[] {
    return this.card.getCompanySocialMedia();
  }

  getSocialInfoVisibility(entry: CompanySocialInfoRecord): boolean {
    return linksOf(entry).length > 0;
  }

  isSomeSocialMediaVisible(): boolean {
    return this.getSocialMedia().some((entry) => this.getSocialInfoVisibility(entry));
  }
}

@Component({
  selector: 'txCompanyDocuments',
  require,
  template: `
    <tx-documents-section
      heading="COMPANIES_COMPANY_DOCUMENTS"
      documents="$ctrl.getDocuments()"
    ></tx-documents-section>
  `,
})
export class CompanyDocumentsComponent extends CompanySection {
  getDocuments() {
    return this.card.getDocuments();
  }
}
