import { Component, inject } from '@app/kit';
import { moduleRecords } from '@app/data/loading/records';
import { PeopleModule, type PeopleModuleRecord } from '@app/data/people/people.models';
import '@app/shared/records/records-notice.component';
import type { ListedPerson } from '../people-list/person-row';
import './people-module-list.component';
import './people-module-list.service';

/** A module's people, as the server lists them. */
@Component({
  selector: 'txPeopleModule',
  inputs: { peopleModuleList: '<' },
  template: `
    <tx-module-failed ng-if="!$ctrl.peopleModuleList"></tx-module-failed>
    <tx-records-notice ng-if="$ctrl.peopleModuleList" of="$ctrl.records"></tx-records-notice>
    <tx-people-module-list
      ng-if="$ctrl.isReady() && $ctrl.peopleModuleList.length > 0"
      people-list="$ctrl.peopleModuleList"
    ></tx-people-module-list>
    <p
      class="tx-empty"
      ng-if="$ctrl.isReady() && $ctrl.peopleModuleList.length === 0"
      translate="PEOPLE_NO_RESULTS"
    ></p>
  `,
})
export class PeopleModuleComponent {
  /** Nothing when the server failed. */
  peopleModuleList?: readonly ListedPerson[];

  private readonly fetcher = inject('$txPeopleService');
  private readonly lists = inject('$txPeopleModuleList');
  private readonly params = inject('$uiRouterGlobals').params as Record<string, string>;
  readonly records = moduleRecords(PeopleModule, {
    social: (app) => this.fetcher.fetchSocialInfo(app),
    visibility: (app) => this.fetcher.fetchPeopleVisibility(app),
  });

  $doCheck(): void {
    this.peopleModuleList = this.lists.latest(this.params) ?? this.peopleModuleList;
  }

  isReady(): boolean {
    return !!this.getModule();
  }

  getModule(): PeopleModuleRecord | undefined {
    return this.records.record;
  }
}
