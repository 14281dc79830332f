import { Component } from '@app/kit';
import '@app/shared/forms/field.directive';
import '@app/shared/forms/limit.directive';
import type { MeetingsScheduleComponent } from './meetings-schedule.component';

/** What the meeting is about. */
@Component({
  selector: 'txMeetingsScheduleMessage',
  require: { wizard: '^^txMeetingsSchedule' },
  template: `
    <div class="tx-page" ng-model-options="{ allowInvalid: true }">
      <h1 translate="MEETINGS_SCHEDULE_MESSAGE"></h1>
      <tx-field
        ng-if="$ctrl.wizard.showTitle()"
        label="MEETINGS_SCHEDULE_MESSAGE_TITLE"
        name="title"
        dir="auto"
        required
        tx-limit="128"
        ng-model="$ctrl.wizard.title"
      ></tx-field>
      <label class="tx-field">
        <span translate="MEETINGS_SCHEDULE_MESSAGE_CONTENT"></span>
        <textarea
          name="message"
          dir="auto"
          tx-limit="128"
          tx-messages
          ng-model="$ctrl.wizard.meeting.message"
        ></textarea>
      </label>
    </div>
  `,
})
export class ScheduleMessageComponent {
  wizard!: MeetingsScheduleComponent;

  $onInit(): void {
    this.wizard.enter();
  }
}
