import { Component } from '@app/kit';
import '../people-list/people-list.component';
import type { ListedPerson } from '../people-list/person-row';
import { searchedPeople } from '../people-search';
import template from './people-module-list.component.html';

/** Finds somebody among a module's people by name, job or company. */
@Component({ selector: 'txPeopleModuleList', inputs: { peopleList: '<' }, template })
export class PeopleModuleListComponent {
  peopleList!: readonly ListedPerson[];

  readonly list = searchedPeople(() => this.peopleList);
}
