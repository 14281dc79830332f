import { Component, inject } from '@app/kit';
import '@app/shared/people/person-icon.component';
import { MeetingTimes } from '../meeting-times.service';
import type { MeetingsComponent } from '../meetings.component';
import type { MeetingsScheduleComponent } from './meetings-schedule.component';

/** All that was chosen, before it is sent. */
@Component({
  selector: 'txMeetingsScheduleSummary',
  require: { txMeetings: '^^txMeetings', wizard: '^^txMeetingsSchedule' },
  template: `
    <div class="tx-page">
      <section class="tx-card summary">
        <h1>
          <bdi>{{ $ctrl.wizard.title }}</bdi>
        </h1>
        <div>
          <p>
            <bdi>{{ $ctrl.txMeetings.getLocationCacheTitle($ctrl.wizard.meeting.location) }}</bdi>
          </p>
          <p class="tx-soft">{{ $ctrl.times.day($ctrl.wizard.meeting.start) }}</p>
        </div>
        <p class="tx-button hours">
          <bdi>{{ $ctrl.times.hours($ctrl.wizard.meeting) }}</bdi>
        </p>
        <ul>
          <li
            class="tx-row"
            ng-repeat="person in $ctrl.txMeetings.getPeopleParticipants($ctrl.wizard.meeting.participants) track by person.id"
          >
            <tx-person-icon-vd person="person"></tx-person-icon-vd>
            <span class="is-wide"
              ><bdi>{{ $ctrl.txMeetings.getPersonName(person) }}</bdi></span
            >
          </li>
        </ul>
        <div ng-if="$ctrl.wizard.meeting.message">
          <h2 translate="MEETINGS_SCHEDULE_SUMMARY_MESSAGE"></h2>
          <p class="summary-message" dir="auto">{{ $ctrl.wizard.meeting.message }}</p>
        </div>
      </section>
    </div>
  `,
})
export class ScheduleSummaryComponent {
  txMeetings!: MeetingsComponent;
  wizard!: MeetingsScheduleComponent;
  readonly times = inject(MeetingTimes);

  $onInit(): void {
    this.wizard.enter();
  }
}
