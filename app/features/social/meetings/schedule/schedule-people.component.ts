import { Component, derived, inject } from '@app/kit';
import { People } from '@app/data/people/people.models';
import { searchedPeople } from '@app/features/directory/people';
import type { MeetingsComponent } from '../meetings.component';
import type { MeetingsScheduleComponent } from './meetings-schedule.component';

/** Whom to meet: one of those who may be invited. */
@Component({
  selector: 'txMeetingsSchedulePeople',
  require: { txMeetings: '^^txMeetings', wizard: '^^txMeetingsSchedule' },
  template: `
    <div class="tx-list-screen" tx-scroll-container>
      <tx-search ng-model="$ctrl.list.text">
        <label class="filter">
          <span>
            <span translate="MEETINGS_SCHEDULE_PEOPLE_FILTER_BY"></span>
            <strong translate="MEETINGS_SCHEDULE_PEOPLE_SELECTED"></strong>
          </span>
          <input type="checkbox" ng-model="$ctrl.isSelectedOnly" />
        </label>
      </tx-search>
      <div class="tx-page">
        <h1 translate="MEETINGS_SCHEDULE_PEOPLE"></h1>
        <tx-people-list-beta
          people="$ctrl.found()"
          ng-value="$ctrl.wizard.meeting.participants"
          on-select="$ctrl.wizard.invite(person.id)"
        ></tx-people-list-beta>
        <tx-nothing-found
          when="$ctrl.found().length === 0"
          text="PEOPLE_NO_RESULTS"
        ></tx-nothing-found>
      </div>
    </div>
  `,
})
export class SchedulePeopleComponent {
  txMeetings!: MeetingsComponent;
  wizard!: MeetingsScheduleComponent;
  isSelectedOnly = false;
  private readonly people = inject(People).cache;
  private readonly routes = inject('MeetingsRoutes');

  private readonly candidates = derived(
    () => [
      this.people.query({ app: this.txMeetings.getAppUrl(), meetings_can_be_invited: true }),
      this.txMeetings.getPersonId(),
    ],
    (people, me) => people.filter(({ id }) => id !== me),
  );

  readonly list = searchedPeople(
    () => this.candidates(),
    ['title', 'first_name', 'last_name', 'job_title', 'company', 'about'],
  );
  readonly found = derived(
    () => [
      this.candidates(),
      this.list.found(),
      this.isSelectedOnly && this.wizard.meeting!.participants.join(),
    ],
    (candidates, found, selected) =>
      selected === false
        ? found
        : candidates.filter(({ id }) => this.wizard.meeting!.participants.includes(id)),
  );

  $onInit(): void {
    this.wizard.enter();
    if (this.wizard.isExistingMeetingAndUserIsNotCreator()) {
      this.wizard.go(this.routes.MEETINGS_SCHEDULE_DATE, true);
    }
  }
}
