import { Component, derived, inject } from '@app/kit';
import { dayNamed } from '@app/shared/dates/dates';
import { MeetingTimes } from '../meeting-times.service';
import type { MeetingsComponent } from '../meetings.component';
import { $txMeetingsLocations } from '../meetings.models';
import type { MeetingsScheduleComponent } from './meetings-schedule.component';

/** On which of the days with places to meet. */
@Component({
  selector: 'txMeetingsScheduleDate',
  require: { txMeetings: '^^txMeetings', wizard: '^^txMeetingsSchedule' },
  template: `
    <div class="tx-page">
      <h1 translate="MEETINGS_SCHEDULE_DATE"></h1>
      <button
        class="tx-card day"
        type="button"
        ng-repeat="date in $ctrl.getDates() track by date"
        aria-pressed="{{ date === $ctrl.wizard.date }}"
        ng-click="$ctrl.wizard.chooseDate(date)"
      >
        {{ $ctrl.nameOf(date) }}
      </button>
      <tx-records-notice
        ng-if="$ctrl.getDates().length === 0"
        of="$ctrl.txMeetings.records"
        list="places"
        empty="AGENDA_NO_RESULTS"
      ></tx-records-notice>
    </div>
  `,
})
export class ScheduleDateComponent {
  txMeetings!: MeetingsComponent;
  wizard!: MeetingsScheduleComponent;
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly times = inject(MeetingTimes);
  /** The days may come later than the screen. */
  private isFirstLook = true;

  readonly getDates = derived(
    () => [this.places.query({ app: this.txMeetings.getAppUrl() }), this.times.timezone],
    (places) => {
      const windows = places.flatMap(({ available_times }) => available_times);
      const dates = windows.map(({ start }) => this.times.nameOfDay(start));
      return [...new Set(dates.filter((date) => date !== undefined))].sort();
    },
  );

  $onInit(): void {
    if (this.wizard.enter()) this.isFirstLook = false;
  }

  $doCheck(): void {
    const dates = this.getDates();
    if (!this.isFirstLook || dates.length === 0) return;
    this.isFirstLook = false;
    if (dates.length === 1 && !this.wizard.date) this.wizard.chooseDate(dates[0]!, true);
  }

  nameOf(date: string): string {
    return this.times.day(dayNamed(date, this.times.timezone)?.start, 'dddd, MMMM Do YYYY');
  }
}
