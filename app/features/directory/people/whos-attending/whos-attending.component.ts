import { Component, inject } from '@app/kit';
import { People } from '@app/data/people/people.models';
import '@app/shared/search/searched-list.component';
import '../people-list/people-list.component';
import { searchedPeople } from '../people-search';

/** Everybody who is known to take part. */
@Component({
  selector: 'txWhosAttending',
  template: `
    <tx-searched-list
      list="$ctrl.list"
      heading="MEETINGS_MANAGE_PARTICIPANTS"
      nothing-found="PEOPLE_NO_RESULTS"
    >
      <tx-people-list-beta people="$ctrl.list.found()"></tx-people-list-beta>
    </tx-searched-list>
  `,
})
export class WhosAttendingComponent {
  private readonly people = inject(People).cache;
  private readonly navigation = inject('$txNavigation');

  readonly list = searchedPeople(() => this.people.query());

  $onInit(): void {
    this.navigation.stamp();
  }
}
