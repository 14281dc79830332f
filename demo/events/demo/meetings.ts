/*
 * Supplies the places to meet, the meetings with their proposed dates, and the notes. Meetings and
 * revisions point at each other: `selected_revision` names a revision, whose `meeting_proposal`
 * names the meeting in return, so the two ids must be changed together. Dates are counted in days
 * from today and move along with it.
 */
import type { MeetingRevisionRecord } from '@app/features/social/meetings/meetings.models';
import { meeting, meetingPlace, meetingRevision, note } from '../../records';
import type { Records } from '../assemble';
import type { Times } from '../times';
import { ANN, BEN } from './people';
import { KEYNOTE } from './programme';
import { COFFEE_BAR, FIRST_FLOOR } from './venue';

/**
 * Ids of meeting places, not of rooms. A revision uses them as its `location`, while the place
 * itself refers to a room of the venue or describes a spot in words.
 */
const UPSTAIRS = 1;
const AT_THE_BAR = 2;
const ON_THE_BENCH = 3;

export function meetings({ at }: Times): Partial<Records> {
  // Today and tomorrow, in one array that all three places share. The revisions below last thirty
  // minutes each and lie within these hours; a new one should do the same.
  const windows = [0, 1].map((day) => ({
    start: at(day, '08:00'),
    end: at(day, '20:00'),
    duration: 30,
    capacity: 2,
  }));
  // `given` is spread last and so can replace the bar: revision 61 moves to the bench. What is set
  // in neither place, such as the participants of revision 63, is left to `meetingRevision`.
  const revision = (
    id: number,
    proposal: number,
    [day, start, end]: [number, string, string],
    given: Partial<MeetingRevisionRecord>,
  ) =>
    meetingRevision({
      id,
      meeting_proposal: proposal,
      start: at(day, start),
      end: at(day, end),
      location: AT_THE_BAR,
      ...given,
    });
  // Ann takes part but is missing from `accepted_by`, so these proposals have Ben's consent alone.
  // Revision 62 shows the other case, where both have accepted.
  const byBen = { accepted_by: [BEN], proposed_by: BEN, participants: [BEN, ANN] };
  // Meeting 54 has three revisions: 64 is the selected one, 65 and 66 are Ben's other suggestions.
  // Meeting 53 is cancelled but keeps its revision, and 55 is between two people other than Ann
  // and Ben.
  return {
    meetingPlace: [
      meetingPlace({
        id: UPSTAIRS,
        location: FIRST_FLOOR,
        custom_location: '',
        available_times: windows,
      }),
      meetingPlace({
        id: AT_THE_BAR,
        location: COFFEE_BAR,
        custom_location: '',
        available_times: windows,
      }),
      meetingPlace({
        id: ON_THE_BENCH,
        custom_location: 'The bench that faces the bakery',
        available_times: windows,
      }),
    ],
    meeting: [
      meeting({
        id: 50,
        title: 'Neighbours for your next test',
        created_by: BEN,
        selected_revision: 60,
        participants: [BEN, ANN],
      }),
      meeting({ id: 51, title: 'Kerbs on Tallow Lane', selected_revision: 61 }),
      meeting({ id: 52, title: 'Coffee and cobbles', selected_revision: 62 }),
      meeting({
        id: 53,
        title: 'Breakfast',
        selected_revision: 63,
        cancelled: true,
      }),
      meeting({ id: 54, title: 'Plan the open day', selected_revision: 64 }),
      meeting({
        id: 55,
        title: 'Trams for small towns',
        created_by: 58,
        selected_revision: 67,
        participants: [58, 24],
      }),
    ],
    meetingRevision: [
      revision(60, 50, [1, '09:00', '09:30'], {
        ...byBen,
        message: 'I know twenty people who would love to walk down your corridor.',
      }),
      revision(61, 51, [1, '11:00', '11:30'], { location: ON_THE_BENCH }),
      revision(62, 52, [1, '13:00', '13:30'], { accepted_by: [ANN, BEN] }),
      revision(63, 53, [0, '08:00', '08:30'], {}),
      revision(64, 54, [1, '15:00', '15:30'], { location: UPSTAIRS }),
      revision(65, 54, [1, '16:00', '16:30'], {
        ...byBen,
        location: UPSTAIRS,
        message: 'An hour later? The bakery closes at four.',
      }),
      revision(66, 54, [1, '17:00', '17:30'], {
        ...byBen,
        location: ON_THE_BENCH,
        message: 'Or on the bench, then we can look at the street itself.',
      }),
      revision(67, 55, [1, '10:00', '10:30'], {
        participants: [58, 24],
        accepted_by: [58],
        proposed_by: 58,
      }),
    ],
  };
}

/**
 * The last note refers to the keynote by `object_id` and also carries a small copy of it. Title,
 * agenda and times in that copy are written out by hand, so they must follow the keynote record
 * when it changes.
 */
export function notes({ at }: Times): Partial<Records> {
  return {
    note: [
      note({
        id: 80,
        title: 'Things to take home',
        body: 'Poppy seed rolls.\nThe leaflet about tactile paving.\nOne idea that costs nothing.',
        created: at(-1, '18:45'),
      }),
      note({
        id: 81,
        title: 'Nice benches',
        body: 'For the collection.',
        images: ['/img/bench-one.png', '/img/bench-two.png'],
        created: at(-1, '12:50'),
      }),
      note({
        id: 82,
        title: null,
        body: 'Ask about the house that would not sell its corner.',
        content_type: 'session',
        object_id: KEYNOTE,
        content_object: {
          id: KEYNOTE,
          agenda: 20,
          title: 'The fifteen-year street',
          start: at(0, '09:00'),
          end: at(0, '10:00'),
        },
        created: at(0, '07:55'),
      }),
    ],
  };
}
