import type { IPromise } from 'angular';
import { Component, derived, inject } from '@app/kit';
import { records } from '@app/data/loading/records';
import { listOf } from '@app/data/requests/list-of';
import { MeetingTimes } from '../meeting-times.service';
import type { MeetingsComponent } from '../meetings.component';
import { $txMeetingsLocations } from '../meetings.models';
import type { Slot } from '../time-slots.service';
import { timesOfDay, type PlaceTimes } from './day-times';
import type { MeetingsScheduleComponent } from './meetings-schedule.component';
import template from './schedule-location.component.html';

/** Where and when: the times of each place at which all who take part are free. */
@Component({
  selector: 'txMeetingsScheduleLocation',
  require: { txMeetings: '^^txMeetings', wizard: '^^txMeetingsSchedule' },
  template,
})
export class ScheduleLocationComponent {
  txMeetings!: MeetingsComponent;
  wizard!: MeetingsScheduleComponent;
  /** The place that is shown; all without one. */
  filter?: PlaceTimes['location'] | false;
  readonly times = inject(MeetingTimes);

  private readonly $http = inject('$http');
  private readonly $q = inject('$q');
  private readonly api = inject('TarvixApi');
  private readonly places = inject($txMeetingsLocations).cache;
  private readonly report = inject('$exceptionHandler');
  private readonly slots = inject('$txMeetingsService');
  private occupied?: readonly { start: string }[];
  private built: readonly PlaceTimes[] = [];

  readonly records = records({ lists: { times: (app) => this.load(app) } });

  readonly getPlaces = derived(
    () => [
      this.places.query({ app: this.txMeetings.getAppUrl() }),
      this.occupied,
      this.wizard.getStandingTime(),
      this.times.timezone,
      // Times go by while the screen is open.
      Math.floor(Date.now() / 60_000),
    ],
    (places, occupied, own) => {
      if (!occupied) return this.built;
      try {
        this.built = timesOfDay({
          places,
          occupied,
          own,
          now: Date.now(),
          isOnDay: (time) => this.times.nameOfDay(time) === this.wizard.date,
          getSlots: (windows) => this.slots.getTimeSlots(windows),
        });
      } catch (error) {
        // A window that ends before it starts: what was shown before stays.
        this.report(error as Error);
      }
      return this.built;
    },
  );

  readonly getShown = derived(
    () => [this.getPlaces(), this.filter],
    (places, filter) =>
      places
        .filter(({ location, times }) => times.length > 0 && (!filter || location === filter))
        .sort((a, b) => +a.first_time! - +b.first_time!),
  );

  readonly getOptions = derived(
    () => [this.getPlaces()],
    (places) => places.map(({ id, location }) => ({ location, name: this.nameOf({ id }) })),
  );

  $onInit(): void {
    this.wizard.enter();
  }

  nameOf({ id }: Pick<PlaceTimes, 'id'>): string | undefined {
    return this.places.single(id)?.getTitle();
  }

  isChosen({ id }: PlaceTimes, { start }: Slot): boolean {
    const { location, start: chosen } = this.wizard.meeting!;
    return location === id && !!chosen && +chosen === +start;
  }

  private load(app: string): IPromise<void> {
    const { date, meeting } = this.wizard;
    if (!date) return this.$q.resolve();
    const url = this.api.url('apps/:app/meetings/occupied-time/', { app });
    return this.$http.get(url, { params: { p: meeting!.participants, date } }).then(({ data }) => {
      this.occupied = listOf(data);
    });
  }
}
