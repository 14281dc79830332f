import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import { People, type Person } from '@app/data/people/people.models';
import '@app/features/directory/people';
import '@app/shared/records/records-notice.component';
import type { SessionPageComponent } from './session-page.component';

const byOrder = <T extends { id: number; order: number }>(a: T, b: T) =>
  a.order - b.order || a.id - b.id;

/** Who speaks in a session, and who else takes part. Those that cannot be asked for show as they are known. */
@Component({
  selector: 'txAgendaSessionSpeakers',
  require: { page: '^^txAgendaSession' },
  template: `
    <section ng-if="$ctrl.ids().length > 0 && ($ctrl.isLoading() || $ctrl.found().length > 0)">
      <h2 translate="AGENDA_SESSION_SPEAKERS"></h2>
      <tx-loadable-container ng-if="$ctrl.isLoading()" loading="true"></tx-loadable-container>
      <tx-people-list-beta
        ng-if="$ctrl.speakers().length > 0"
        people="$ctrl.speakers()"
      ></tx-people-list-beta>
    </section>
    <section ng-repeat="group in $ctrl.groups() track by group.id">
      <h3>{{ group.title }}</h3>
      <tx-people-list-beta people="group.people"></tx-people-list-beta>
    </section>
  `,
})
export class SessionSpeakersComponent {
  private readonly page!: SessionPageComponent;
  private readonly People = inject(People);
  private readonly fetch = inject('$txResourceService').currySingleResourceFetcher(this.People);

  private readonly asked = records({
    lists: {
      people: (app) => Promise.allSettled(this.ids().map((id) => this.fetch(app, id))),
    },
  });

  readonly ids = derived(
    () => [this.page.getSession()?.participant_groups, this.page.getSession()?.speakers],
    (groups = [], speakers = []) => [
      ...new Set([...groups.flatMap(({ people }) => people ?? []), ...speakers]),
    ],
  );
  readonly found = derived(
    () => [this.People.cache.query(), this.ids()],
    (_all, ids) => this.People.cache.query(ids),
  );
  readonly speakers = derived(
    () => [this.found(), this.page.getSession()?.speakers],
    (found, ids = []) => inOrder(found, ids),
  );
  readonly groups = derived(
    () => [this.found(), this.page.getSession()?.participant_groups],
    (found, groups = []) =>
      [...groups]
        .sort(byOrder)
        .map((group) => ({ ...group, people: inOrder(found, group.people ?? []) }))
        .filter(({ people }) => people.length > 0),
  );

  constructor() {
    // The organisers may name others while the page is open.
    inject('$scope').$watch(
      () => this.ids().join(),
      (ids, before) => ids !== before && this.asked.again(),
    );
  }

  isLoading(): boolean {
    return this.asked.lists.people === 'loading' && this.found().length === 0;
  }
}

function inOrder(people: readonly Person[], ids: readonly number[]): Person[] {
  return ids.map((id) => people.find((person) => person.id === id)).filter((person) => !!person);
}
