import { Component, derived, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import { keptSearch } from '@app/shared/search/kept-search';
import { searchOver } from '@app/shared/search/search-text';
import '../people-list/people-list.component';

const searched = searchOver((person: Person) => [person.getFullName()]);

/** Everybody who is known to take part. */
@Component({
  selector: 'txWhosAttending',
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.search.text"></tx-search>
      <div class="tx-page">
        <tx-people-list-beta people="$ctrl.getPeople()"></tx-people-list-beta>
        <p
          class="tx-empty"
          ng-if="$ctrl.getPeople().length === 0"
          translate="PEOPLE_NO_RESULTS"
        ></p>
      </div>
    </div>
  `,
})
export class WhosAttendingComponent {
  private readonly people = inject(People).cache;
  private readonly navigation = inject('$txNavigation');
  readonly search = keptSearch();

  readonly getPeople = derived(
    () => [this.people.query(), this.search.text],
    (people, text) => people.filter(searched(text)),
  );

  $onInit(): void {
    this.navigation.stamp();
  }
}
