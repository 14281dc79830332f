import { Component, derived, inject } from '@app/kit';
import { searchOver } from '@app/shared/search/search-text';
import type { Company, CompanyGroup, CompanyVisibilityRecord } from '../companies.models';
import '../company-grid/company-grid.component';
import './company-group-row.component';
import type { CompaniesModuleComponent } from './companies-module.component';
import template from './companies-module-list.component.html';
import style from './companies-module-list.component.css';

type ViewBy = 'companies' | 'groups';

const VIEW_BY = 'viewBy';

const isNamed = searchOver(({ label }: CompanyGroup) => [label]);

/** A module's companies as cards, or its groups to open. */
@Component({
  selector: 'txCompaniesModuleList',
  require: { frame: '^^txCompaniesModule' },
  template,
  style,
})
export class CompaniesModuleListComponent {
  frame!: CompaniesModuleComponent;
  viewBy: ViewBy = 'companies';

  private readonly history = inject('$txNavigation');

  /** The groups that the search finds, by themselves or by a company of theirs. */
  readonly shownGroups = derived(
    () => [this.getCompanyGroups(), this.getCompanies(), this.frame.list.text],
    (groups, companies, text): readonly CompanyGroup[] => {
      const found = new Set(companies.flatMap((company) => company.groups ?? []));
      return groups.filter((group) => found.has(group.uuid) || isNamed(text)(group));
    },
  );

  $onInit(): void {
    // The browser's "back" from a group leaves the module's frame as it is.
    this.history.stamp();
    const chosen = this.history.getData(VIEW_BY) as ViewBy | undefined;
    this.viewBy = chosen ?? (this.frame.getModule()?.view_by || 'companies');
  }

  getCompanies(): readonly Company[] {
    return this.frame.getCompanies();
  }

  getCompanyGroups(): readonly CompanyGroup[] {
    return this.frame.getCompanyGroups();
  }

  saveViewBy(): void {
    this.history.setData(VIEW_BY, this.viewBy);
  }

  getFields(): CompanyVisibilityRecord | undefined {
    return this.frame.getFields();
  }

  mayViewByGroup(): boolean {
    const fields = this.getFields();
    return this.getCompanyGroups().length > 0 && (!fields || fields.groups);
  }

  isByGroup(): boolean {
    return this.viewBy === 'groups' && this.mayViewByGroup();
  }

  isNothingFound(): boolean {
    const shown = this.isByGroup() ? this.shownGroups() : this.getCompanies();
    return shown.length === 0 && this.frame.getAllCompanies().length > 0;
  }

  /** Of a group that was found by its own name, all companies show. */
  onOpenGroup(group: CompanyGroup): void {
    const { list } = this.frame;
    if (isNamed(list.text)(group)) list.text = '';
  }
}
