import { Component, inject } from '@app/kit';
import { People, type Person } from '@app/data/people/people.models';
import { visibleFields } from '@app/features/directory/people';
import '@app/shared/people/person-icon.component';
import { $txMeetings, $txMeetingsRevisions, type MeetingRecord } from '../meetings.models';

/** Who takes part, as far as their names may be seen. */
@Component({
  selector: 'txMeetingsParticipantList',
  inputs: { meeting: '<' },
  template: `
    <ul class="tx-list">
      <li class="tx-row" ng-repeat="person in $ctrl.getPeople() track by person.id">
        <tx-person-icon-vd person="person"></tx-person-icon-vd>
        <span class="is-wide tx-cut" dir="auto">
          <span if-people-field-visible="title">{{ person.title }}</span>
          <span if-people-field-visible="first_name">{{ person.first_name }}</span>
          <span if-people-field-visible="last_name">{{ person.last_name }}</span>
        </span>
      </li>
    </ul>
  `,
})
export class ParticipantListComponent {
  /** The meeting, or its id. */
  meeting?: MeetingRecord | number;
  private readonly meetings = inject($txMeetings).cache;
  private readonly people = inject(People).cache;
  private readonly revisions = inject($txMeetingsRevisions).cache;

  constructor() {
    visibleFields();
  }

  getPeople(): readonly Person[] {
    const { meeting } = this;
    const found = typeof meeting === 'number' ? this.meetings.single(meeting) : meeting;
    return this.people.query(this.revisions.single(found?.selected_revision)?.participants ?? []);
  }
}
