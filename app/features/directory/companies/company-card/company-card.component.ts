import { Component, inject } from '@app/kit';
import { singleRecord } from '@app/data/loading/records';
import { People, type Person } from '@app/data/people/people.models';
import { $txDocument, type Document } from '@app/features/agenda/documents/documents.models';
import '@app/shared/records/records-notice.component';
import type { AppComponent } from '@app/shell/app/app.component';
import '../companies-fetcher.service';
import {
  Company,
  CompanySocialInfo,
  CompanyVisibility,
  type CompanySocialInfoRecord,
  type CompanyVisibilityRecord,
} from '../companies.models';
import './company-head.component';
import './company-sections.components';
import template from './company-card.component.html';

/** One company: who it is, where it stands and whom to talk to. */
@Component({ selector: 'txCompanyCard', require: { txApp: '^^txApp' }, template })
export class CompanyCardComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;

  private readonly documents = inject($txDocument).cache;
  private readonly fetcher = inject('$txCompaniesService');
  private readonly navigation = inject('$txNavigation');
  private readonly people = inject(People).cache;
  private readonly social = inject(CompanySocialInfo).cache;
  private readonly token = inject('$txAuthToken');
  private readonly visibility = inject(CompanyVisibility).cache;

  readonly companyId = parseInt(inject('$uiRouterGlobals').params['companyId'] as string, 10);
  readonly records = singleRecord(Company, this.companyId, {
    social: (app) => this.fetcher.fetchSocialInfo(app),
    visibility: (app) => this.fetcher.fetchVisibility(app),
  });

  $onInit(): void {
    this.navigation.stamp();
  }

  /** Nothing shows before it is known what may be seen. */
  isReady(): boolean {
    return !!this.getCompany() && !!this.getCompanyVisibility();
  }

  getCompany(): Company | undefined {
    return this.records.record;
  }

  getCompanyVisibility(): CompanyVisibilityRecord | undefined {
    return this.visibility.single(this.txApp.getUrlName());
  }

  getCompanySocialMedia(): readonly CompanySocialInfoRecord[] {
    return this.social.query({ company: this.companyId });
  }

  getAbout(): string | undefined {
    return this.getCompany()?.about;
  }

  getRepresentatives(): readonly Person[] {
    return this.people.query(this.getCompany()?.representatives ?? []);
  }

  getDocuments(): readonly Document[] {
    return this.documents.query(this.getCompany()?.documents ?? []);
  }

  isAuthenticated(): boolean {
    return this.token.isAuthenticated();
  }
}
