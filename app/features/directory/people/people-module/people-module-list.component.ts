import { Component, derived } from '@app/kit';
import { keptSearch } from '@app/shared/search/kept-search';
import { searchOver } from '@app/shared/search/search-text';
import '../people-list/people-list.component';
import type { ListedPerson } from '../people-list/person-row';
import template from './people-module-list.component.html';

const searched = searchOver(
  ({ title, first_name, last_name, job_title, company }: ListedPerson) => [
    [title, first_name, last_name].map((part) => part ?? '').join(' '),
    job_title,
    company,
  ],
);

/** Finds somebody among a module's people by name, job or company. */
@Component({ selector: 'txPeopleModuleList', inputs: { peopleList: '<' }, template })
export class PeopleModuleListComponent {
  peopleList!: readonly ListedPerson[];
  readonly search = keptSearch();

  private readonly found = derived(() => [this.search.text], searched);
  readonly isHidden = derived(
    () => [this.found()],
    (isFound) => (person: ListedPerson) => !isFound(person),
  );
  readonly isNobodyFound = derived(
    () => [this.peopleList, this.isHidden()],
    (people, isHidden) => people.every(isHidden),
  );

  getPeople(): readonly ListedPerson[] {
    return this.peopleList;
  }

  isPersonSearched(person: ListedPerson): boolean {
    return this.found()(person);
  }
}
