import { thunk } from 'snabbdom';
import { Component, derived, inject } from '@app/kit';
import '@app/shared/lists/long-list.component';
import '@app/shared/nodes/nodes';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import { visibleFields } from '../visible-fields';
import { personRow, type ListedPerson, type RowSurroundings } from './person-row';
import style from './people-list.component.css';

/**
 * People to open, as many as there are: `<tx-people-list-beta people="$ctrl.speakers()">`. Or to choose from:
 *
 *   <tx-people-list-beta people=".." ng-value="$ctrl.chosenIds" on-select="$ctrl.toggle(person)">
 *
 * `hide-person-if` is a function that leaves people out. Give a new one when its answers change.
 */
@Component({
  selector: 'txPeopleListBeta',
  inputs: { people: '<', hidePersonIf: '<?', ngValue: '<?', onSelect: '&?' },
  require: { analytics: '?^^txAnalytics' },
  template: `
    <tx-long-list
      items="$ctrl.shown()"
      row="$ctrl.row()"
      row-height="80"
      look="tx-list"
      on-tap="$ctrl.openPerson(item)"
    ></tx-long-list>
  `,
  style,
})
export class PeopleListComponent {
  people?: readonly ListedPerson[];
  hidePersonIf?: (person: ListedPerson) => boolean;
  /** Ids of those who are chosen. */
  ngValue?: readonly number[];
  onSelect?: (locals: { person: ListedPerson }) => void;
  analytics?: AnalyticsDirective | null;

  private readonly $state = inject('$state');
  private readonly icons = inject('$vdPersonIcon');
  private readonly routes = inject('PeopleRoutes');
  private readonly visibility = visibleFields();

  readonly shown = derived(
    () => [this.people, this.hidePersonIf],
    (people = [], isHidden) => (isHidden ? people.filter((person) => !isHidden(person)) : people),
  );
  private readonly around = derived(
    () => [this.visibility.record, !!this.onSelect],
    (fields, isChoice): RowSurroundings => {
      const address = isChoice ? undefined : this.getAddress();
      return { address, fields, icons: this.icons };
    },
  );
  /** Whoever chooses may change the list of ids itself. */
  readonly row = derived(
    () => [this.around(), this.ngValue?.join()],
    (around) => {
      const chosen = new Set(this.ngValue);
      return (person: ListedPerson) =>
        thunk('li', person.id, personRow, [person, around, chosen.has(person.id)]);
    },
  );

  openPerson(person: ListedPerson): void {
    if (this.onSelect) {
      this.onSelect({ person });
      return;
    }
    this.analytics?.createAnalytics({
      label: 'people_list_item',
      label_value: person.id,
      event: 'CLICK',
      parent: this.analytics.getAnalytics(),
    });
    void this.$state.go(this.routes.PERSON, { personId: person.id });
  }

  private getAddress(): RowSurroundings['address'] {
    const start = this.$state.href(this.routes.PERSON, { personId: 0 }).slice(0, -1);
    return ({ id }) => start + id;
  }
}
