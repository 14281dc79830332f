import { inject, Injectable } from '@app/kit';
import { fullName, People, type Person } from '@app/data/people/people.models';
import type { MeetingRevision, OpenWindow } from './meetings.models';

declare module '@app/kit' {
  interface Services {
    $txMeetingsService: TimeSlotsService;
  }
}

/** A time for one meeting. */
export interface Slot extends OpenWindow {
  /** Nobody who shall take part has another meeting then, and it has not begun. */
  available?: boolean;
}

export type Participant = Person & { has_accepted: boolean };

@Injectable('$txMeetingsService')
export class TimeSlotsService {
  private readonly People = inject(People);

  /** Parts a window into meetings of `duration` minutes. The last one may end after it. */
  getAvailableTimes(start: Date, end: Date, duration: number, capacity: number): Slot[] {
    if (start > end || duration < 0) throw new Error('Start is before end!');
    const slots: Slot[] = [];
    const step = duration * 60_000;
    if (!step) return slots;
    for (let time = +start; time < +end; time += step) {
      slots.push({ start: new Date(time), end: new Date(time + step), duration, capacity });
    }
    return slots;
  }

  getTimeSlots(windows: readonly OpenWindow[]): Slot[] {
    return windows.flatMap(({ start, end, duration, capacity }) =>
      this.getAvailableTimes(start, end, duration, capacity),
    );
  }

  getParticipants(revision: MeetingRevision | undefined): Participant[] | undefined {
    return (
      revision &&
      this.People.cache.query(revision.participants).map((person) =>
        Object.assign(new this.People(person), {
          has_accepted: revision.accepted_by.includes(person.id),
        }),
      )
    );
  }

  /** With the title. */
  getPersonName(person: Person | number | undefined): string | undefined {
    const found = typeof person === 'object' ? person : this.People.cache.single(person);
    return found && fullName(found.title, found.first_name, found.last_name);
  }
}
