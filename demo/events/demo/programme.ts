/*
 * Supplies the two agendas: the main programme and the workshops, each with its module, tracks and
 * sessions. Both write a session as a short `Slot` and expand it with a local helper that splits
 * the time span and turns day and time into a date through `at`. The keynote is built apart, as it
 * links to many other records. Session ids are shared with other files: `remainingPlaces` gives
 * the free places for those that set a capacity, and Ann's personal agenda picks three of them.
 */
import type { SessionRecord } from '@app/features/agenda/sessions/sessions.models';
import { agendaModule, session, track } from '../../records';
import type { Records } from '../assemble';
import type { Times } from '../times';
import { ANN } from './people';
import { FIRST_FLOOR, GARDEN, GROUND_FLOOR, MAIN_HALL, RIVER_ROOM, WORKSHOP_HALL } from './venue';

/**
 * The number of the menu entry for the programme. The agenda module and the sessions both carry
 * it, and that is how they belong together; the workshops do the same with 21.
 */
const PROGRAMME = 20;
/**
 * Track ids run from 1 to 5 here and go on with 6 and 7 in `workshops`. They must not overlap,
 * because a session names its tracks by id alone.
 */
const STREETS = 1;
const WALKING = 2;
const TRANSIT = 3;
const DELIVERIES = 4;
const CLIMATE = 5;

/**
 * Ann's personal agenda and one of her notes import this id, but a tile on the start page and a
 * link in the text about the forum have 11 written out. A change has to reach those as well.
 */
export const KEYNOTE = 11;
/**
 * One id for each day, in the order yesterday, today, tomorrow. The exhibition is thus three
 * sessions, and Ann has just the middle one in her personal agenda.
 */
export const EXHIBITION = [101, 102, 103];

/** Day, "from-to", title, description. */
type Slot = [number, string, string, string];

/**
 * `at` is taken out of the times object and called on its own, here and in `keynote`, so it must
 * work without `this`. Days are counted from today: -1 is yesterday and 1 is tomorrow.
 */
export function programme({ at }: Times): Partial<Records> {
  // Most sessions need just a slot and a few extras. Whatever is left out of `given`, such as a
  // capacity or the tracks, is up to the defaults of `session`.
  const talk = (id: number, [day, time, title, text]: Slot, given: Partial<SessionRecord> = {}) => {
    // '09:30-10:15' becomes '09:30' and '10:15'. The separator has to be a plain hyphen without
    // spaces: spaces would stay in the times, and with a longer dash `end` would be undefined.
    const [start, end] = time.split('-');
    // `given` comes last, so it could also replace the title or the times that were worked out
    // from the slot. The text is wrapped in a paragraph here, which is why the slots hold plain
    // sentences.
    return session({
      id,
      agenda: PROGRAMME,
      title,
      description: `<p>${text}</p>`,
      start: at(day, start),
      end: at(day, end),
      ...given,
    });
  };
  // Lasts the whole day, so `at` has to accept '24:00' as the end. Both times are hidden, as
  // midnight to midnight would tell a visitor nothing.
  const exhibition = (id: number, day: number) =>
    talk(
      id,
      [day, '00:00-24:00', 'Exhibition', 'Twelve stands, one model railway and free tea all day.'],
      { location: [GROUND_FLOOR], hide_start_time: true, hide_end_time: true },
    );

  // The track for streets lists its children in two forms, as bare ids and as a whole record.
  // Buses and trams therefore appear twice, once nested and once in the flat list, and a new name
  // or colour must go into both. Heat and water has no parent and stands beside streets on the top
  // level. Among the sessions some run at the same time in different rooms, such as 105 and 106 or
  // 117 and 118. Session 105 has room for 180 and no place left, while 123 has 5 of 20.
  return {
    agendaModule: [agendaModule({ id: 1, module: PROGRAMME })],
    track: [
      track({
        id: STREETS,
        name: 'Streets',
        order: 1,
        bg_colour: '#1565C0',
        child_tracks: [
          WALKING,
          track({
            id: TRANSIT,
            name: 'Buses & trams',
            parent_track: STREETS,
            bg_colour: '#00838F',
          }),
          DELIVERIES,
        ],
      }),
      track({
        id: WALKING,
        name: 'Walking & cycling',
        order: 1,
        bg_colour: '#2E7D32',
        parent_track: STREETS,
      }),
      track({
        id: TRANSIT,
        name: 'Buses & trams',
        order: 2,
        bg_colour: '#00838F',
        parent_track: STREETS,
      }),
      track({
        id: DELIVERIES,
        name: 'Deliveries',
        order: 3,
        bg_colour: '#6D4C41',
        parent_track: STREETS,
      }),
      track({ id: CLIMATE, name: 'Heat & water', order: 2, bg_colour: '#C62828' }),
    ],
    session: [
      exhibition(EXHIBITION[0], -1),
      exhibition(EXHIBITION[1], 0),
      exhibition(EXHIBITION[2], 1),

      // Yesterday.
      talk(
        104,
        [
          -1,
          '09:30-10:15',
          'Welcome to Morrowfield',
          'Where the rooms are, where the coffee is, and why this town of all towns.',
        ],
        { speakers: [3, 21], location: [MAIN_HALL], hide_start_time: true },
      ),
      talk(
        105,
        [
          -1,
          '10:30-11:30',
          'Rain is not waste',
          'Four hundred gutters, nine winters and one finding: the cheapest drain is a garden.',
        ],
        { tracks: [CLIMATE], speakers: [1, 14], location: [MAIN_HALL], capacity: 180 },
      ),
      talk(
        106,
        [
          -1,
          '10:30-11:30',
          'The bus that comes when it says',
          'A timetable is a promise. How Oakum went from 61 to 94 percent kept, with the same buses.',
        ],
        { tracks: [TRANSIT], speakers: [2], location: [RIVER_ROOM], capacity: 60 },
      ),
      talk(
        107,
        [
          -1,
          '12:00-12:45',
          'Counting bicycles, not people',
          'What a sensor needs to know, what it does not, and how to prove the difference.',
        ],
        { tracks: [WALKING], speakers: [6, 20], location: [RIVER_ROOM] },
      ),
      talk(
        108,
        [
          -1,
          '14:00-15:00',
          'Shade is infrastructure',
          'Trees, awnings and arcades, measured on the six hottest days of last summer.',
        ],
        { tracks: [CLIMATE, WALKING], speakers: [12, 8], location: [MAIN_HALL] },
      ),
      talk(
        109,
        [
          -1,
          '15:30-16:15',
          'The last hundred metres of every parcel',
          'Vans are fast until they have to stop. A tour of the kerb with a man who never parks.',
        ],
        { tracks: [DELIVERIES], speakers: [10], location: [RIVER_ROOM] },
      ),
      talk(
        110,
        [
          -1,
          '17:00-18:30',
          'Ask the planner anything',
          'No slides, no time limit. Bring the question that your own council never answered.',
        ],
        { speakers: [3], location: [GARDEN], hide_end_time: true },
      ),

      // Today: a talk begins with every hour from eight to eight.
      talk(
        111,
        [
          0,
          '08:00-08:45',
          'Breakfast with the drainage people',
          'Porridge, manhole covers and the best photographs of last night’s rain.',
        ],
        { tracks: [CLIMATE], speakers: [14], location: [GARDEN], capacity: 24 },
      ),
      keynote(at),
      talk(
        112,
        [
          0,
          '10:00-10:45',
          'Traffic lights that wait for you',
          'Green by default for people on foot: a year of results from nineteen crossings.',
        ],
        { tracks: [WALKING], speakers: [6, ANN], location: [MAIN_HALL], qanda: 13 },
      ),
      talk(
        113,
        [
          0,
          '11:00-11:45',
          'Forty metres of street, indoors',
          'Why Pavement Labs builds a crossing in a hall first, and who gets lost on it.',
        ],
        { tracks: [WALKING], speakers: [ANN], location: [MAIN_HALL], capacity: 90 },
      ),
      talk(
        114,
        [
          0,
          '11:00-12:00',
          'One cable for the whole block',
          'Sharing roofs, batteries and heat pumps among ninety-six flats without a single lawsuit.',
        ],
        { speakers: [11], location: [RIVER_ROOM], capacity: 40 },
      ),
      talk(
        115,
        [
          0,
          '12:00-12:45',
          'Lunch lecture: a short history of the kerb',
          'Two thousand years in thirty minutes, sandwiches included.',
        ],
        { tracks: [STREETS], speakers: [119], location: [GARDEN] },
      ),
      talk(
        116,
        [
          0,
          '13:00-13:45',
          'Doors I could not open',
          'Twelve prize-winning buildings, visited on wheels.',
        ],
        { speakers: [18], location: [MAIN_HALL], live_stream: 3, qanda: 15 },
      ),
      talk(
        117,
        [
          0,
          '14:00-15:00',
          'School streets, forty-two times',
          'What to say to the first angry parent, and what the last one said to us.',
        ],
        { tracks: [WALKING], speakers: [15, 82], location: [MAIN_HALL], qanda: 14 },
      ),
      talk(
        118,
        [
          0,
          '14:00-15:00',
          'Night buses and who is on them',
          'Cleaners, nurses, bakers: planning for the people who are asleep during consultations.',
        ],
        { tracks: [TRANSIT], speakers: [2, 51], location: [RIVER_ROOM], capacity: 60 },
      ),
      talk(
        119,
        [
          0,
          '15:00-15:45',
          'A walk on prescription',
          'Doctors and planners read the same map. Results from three surgeries.',
        ],
        { tracks: [WALKING], speakers: [19], location: [MAIN_HALL] },
      ),
      talk(
        120,
        [
          0,
          '16:00-16:45',
          'What tenants are never asked',
          'Draughts, stairs and the key to the garden: a survey written by those who live there.',
        ],
        { speakers: [7, 55], location: [RIVER_ROOM] },
      ),
      talk(
        121,
        [
          0,
          '17:00-17:45',
          'Parks that are meant to flood',
          'Football on Saturday, a pond on Sunday: designing for both.',
        ],
        { tracks: [CLIMATE], speakers: [8, 1], location: [MAIN_HALL] },
      ),
      talk(
        122,
        [0, '18:00-18:45', 'Lightning talks', 'Nine speakers, four minutes each, one loud bell.'],
        { speakers: [9, 16, 20, 30, 47, 69, 87, 96, 109], location: [MAIN_HALL] },
      ),
      talk(
        123,
        [
          0,
          '19:00-20:00',
          'Light for people, dark for bats',
          'A walk along the canal as the lamps come on. Meet at the garden door.',
        ],
        {
          tracks: [WALKING, CLIMATE],
          speakers: [16],
          location: [GARDEN],
          capacity: 20,
          list_row_bk_colour: '#1A237E',
          list_row_text_colour: '#FFF8E1',
        },
      ),
      talk(
        124,
        [
          0,
          '20:00-23:00',
          'Forum dinner',
          'Long tables, short speeches and a band that has promised not to play any car songs.',
        ],
        { location: [GARDEN], hide_end_time: true },
      ),

      // Tomorrow.
      talk(
        125,
        [
          1,
          '09:00-10:00',
          'Maps that people read',
          'From a council’s spreadsheet to a poster at the bus stop, live on stage.',
        ],
        { speakers: [20], location: [MAIN_HALL] },
      ),
      talk(
        126,
        [
          1,
          '10:30-11:30',
          'Cycling in the rain',
          'Port Alder gets wet on two days of three. Its cyclists do not mind, and here is why.',
        ],
        { tracks: [WALKING, CLIMATE], speakers: [4], location: [MAIN_HALL] },
      ),
      talk(
        127,
        [
          1,
          '10:30-11:30',
          'A tram for a town of eighty thousand',
          'Small trams, few stops, no overhead wires. What it costs and what it saves.',
        ],
        { tracks: [TRANSIT], speakers: [58, 71], location: [RIVER_ROOM] },
      ),
      talk(
        128,
        [
          1,
          '12:00-13:00',
          'Kerbs by the minute',
          'Loading at nine, playing at four: one stretch of kerb with a timetable of its own.',
        ],
        { tracks: [DELIVERIES], speakers: [10, 110], location: [RIVER_ROOM] },
      ),
      talk(
        129,
        [
          1,
          '14:00-15:00',
          'Hot nights',
          'Why streets stay warm until morning, and the three things that cool them by Friday.',
        ],
        { tracks: [CLIMATE], speakers: [12], location: [MAIN_HALL] },
      ),
      talk(
        130,
        [
          1,
          '15:30-16:30',
          'What we take home',
          'Everybody names one thing to try by spring. We write them down and ring you in March.',
        ],
        { speakers: [3, 9], location: [MAIN_HALL] },
      ),
    ],
  };
}

/** The session that has everything a session can have. */
function keynote(at: Times['at']): SessionRecord {
  // Ties the session to documents, questions, a poll, a survey and a stream, each by id, so those
  // records must exist under the same numbers. The start page opens question module 12, poll 3,
  // survey 9 and document 5 directly and so depends on them too. The people in the two groups are
  // listed apart from the speakers. Title and times are repeated in Ann's note on this session and
  // have to stay the same there.
  return session({
    id: KEYNOTE,
    agenda: PROGRAMME,
    title: 'The fifteen-year street',
    description: `<p>A street is dug up by the water company in March, by the power company in June and by
      the council in October. What happens when all of them wait for one another?</p>
      <p>Ngozi Adeyemi-Clarke tells the story of Tallow Lane: one plan, fifteen years, and the
      neighbours who kept everybody to it. Afterwards both panels take your questions.</p>
      <ul><li>What the first drawing got wrong</li><li>Who pays for a tree</li>
      <li>Why the bench faces the bakery</li></ul>`,
    start: at(0, '09:00'),
    end: at(0, '10:00'),
    tracks: [STREETS, WALKING],
    location: [FIRST_FLOOR, MAIN_HALL, GARDEN],
    speakers: [3, 4],
    participant_groups: [
      { id: 1, title: 'Panel', order: 1, people: [ANN, 9, 12] },
      { id: 2, title: 'Hosts', order: 2, people: [21] },
    ],
    documents: [5, 9],
    qanda: 12,
    livepoll: 3,
    survey: 9,
    live_stream: 7,
    cover_colour: '#1B5E20',
    cover_image: '/img/tallow-lane.png',
    list_row_bk_colour: '#E8F5E9',
    list_row_text_colour: '#1B5E20',
    capacity: 200,
  });
}

/** Free places by session id: many, few, one and none. */
export const remainingPlaces: [number, number][] = [
  [KEYNOTE, 37],
  [105, 0],
  [106, 12],
  [111, 1],
  [113, 3],
  [114, 0],
  [118, 41],
  [123, 5],
];

/**
 * Uses the same kinds of record as `programme`, so the ids have to differ from those above: the
 * agenda module is number 2, the tracks start at 6 and the sessions at 201.
 */
export function workshops({ at }: Times): Partial<Records> {
  const BUILDING = 6;
  const OUTDOORS = 7;
  // Unlike `talk`, this helper demands the tracks and takes no further fields. A workshop with a
  // speaker or a capacity would need another parameter first.
  const workshop = (id: number, [day, time, title, text]: Slot, tracks: number[]) => {
    // The same rule as for the talks: '09:30-11:00' needs its plain hyphen to give a start and an
    // end.
    const [start, end] = time.split('-');
    // Agenda and room are the same for all workshops. A session with 20 as its agenda would belong
    // to the main programme instead, even though it was made here.
    return session({
      id,
      agenda: 21,
      title,
      description: `<p>${text}</p>`,
      start: at(day, start),
      end: at(day, end),
      tracks,
      location: [WORKSHOP_HALL],
    });
  };
  // This agenda sets options that the main programme leaves at their defaults, such as showing its
  // filters from the start. Its tracks name agenda 21 explicitly, whereas those of the main
  // programme set none. Workshop 202 carries both tracks, so there is a case with more than one to
  // filter by. Nothing is planned for yesterday: three workshops are today and three tomorrow.
  return {
    agendaModule: [
      agendaModule({
        id: 2,
        module: 21,
        filters_limit_results: true,
        show_filters_by_default: true,
        create_google_calendar: true,
        google_calendar_id: 'workshops@example.org',
      }),
    ],
    track: [
      track({ id: BUILDING, agenda: 21, name: 'Build something', bg_colour: '#E65100' }),
      track({ id: OUTDOORS, agenda: 21, name: 'Outdoors', order: 2, bg_colour: '#558B2F' }),
    ],
    session: [
      workshop(
        201,
        [0, '09:30-11:00', 'Fold a street from paper', 'Scissors, card and a scale of 1 to 50.'],
        [BUILDING],
      ),
      workshop(
        202,
        [0, '11:30-13:00', 'Build a rain gauge', 'From a bottle and a ruler. You take it home.'],
        [BUILDING, OUTDOORS],
      ),
      workshop(
        203,
        [0, '14:00-16:00', 'Measure a crossing', 'Stopwatches and tape measures on Mill Street.'],
        [OUTDOORS],
      ),
      workshop(
        204,
        [1, '09:30-11:00', 'Mend a cargo bike', 'Bring old clothes. Gloves are provided.'],
        [BUILDING],
      ),
      workshop(
        205,
        [1, '11:30-13:00', 'Draw your way to school', 'Bring children, or remember being one.'],
        [BUILDING],
      ),
      workshop(
        206,
        [1, '14:00-16:00', 'Plant a roof', 'On the roof. Please wear shoes that hold on to it.'],
        [OUTDOORS],
      ),
    ],
  };
}
