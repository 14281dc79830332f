/*
 * Supplies the places of the demo event, its documents and its livestreams, each as a set of
 * records together with the module that lists them. The ids of places are exported, so that other
 * records can point at a map, a pin or a plain text location by number alone. Documents are tied
 * to the list of files by id, and dates are given as days before or after today, so the data stays
 * current whenever it is built.
 */
import {
  document,
  documentModule,
  livestreamModule,
  map,
  mapModule,
  orderedBy,
  orderedByHand,
  pindrop,
  stream,
  textLocation,
} from '../../records';
import { downloadAddress, type Addresses } from '../addresses';
import type { Records } from '../assemble';
import type { Times } from '../times';

// Maps, pins and text locations share their ids.
export const GROUND_FLOOR = 30;
/**
 * Comes first in the module's `maps`, ahead of the ground floor. Since the module is ordered by
 * hand, that list decides.
 */
export const FIRST_FLOOR = 31;
/**
 * Pins have ids from 40. This one, the coffee bar and the workshop hall name no map and take the
 * default of `pindrop`.
 */
export const REGISTRATION = 40;
export const COFFEE_BAR = 41;
export const WORKSHOP_HALL = 42;
/**
 * Sits on the first floor, so its record has to name the map; left out, the pin would fall to the
 * default map.
 */
export const MAIN_HALL = 43;
/**
 * A place with a name but no pin. Text locations start at 50, which leaves 45 to 49 for more pins.
 */
export const GARDEN = 50;
/** Not on any map of the demo: a room in the building next door. */
export const RIVER_ROOM = 51;

/**
 * `outside` is joined directly to `pages/`, so it has to end in a slash.
 */
export function venue({ outside }: Addresses): Partial<Records> {
  // The closed cellar, map 33, is listed in the module even though it is inactive, and pin 44 is
  // likewise kept as an inactive record. Map 32 has a link in place of an image.
  return {
    mapModule: [mapModule({ maps: [31, 30, 32, 33], map_ordering: orderedByHand() })],
    map: [
      map({ id: GROUND_FLOOR, location_name: 'Ground floor', image: '/img/ground-floor.png' }),
      map({ id: FIRST_FLOOR, location_name: 'First floor', image: '/img/first-floor.png' }),
      map({
        id: 32,
        location_name: 'How to find us',
        map_type: 'gmap',
        image: null,
        google_link: `${outside}pages/map/@51.5,-0.12,15z/`,
      }),
      map({
        id: 33,
        location_name: 'Cellar (closed)',
        image: '/img/cellar.png',
        is_active: false,
      }),
    ],
    pindrop: [
      pindrop({ id: REGISTRATION, x: 18, y: 72, location_name: 'Registration' }),
      pindrop({ id: COFFEE_BAR, x: 52, y: 40, location_name: 'Coffee bar', color: '' }),
      pindrop({
        id: WORKSHOP_HALL,
        x: 81,
        y: 25,
        location_name: 'Workshop hall',
        color: '#2E7D32',
      }),
      pindrop({
        id: MAIN_HALL,
        map: FIRST_FLOOR,
        x: 44,
        y: 55,
        location_name: 'Main hall',
        color: '#1565C0',
      }),
      pindrop({
        id: 44,
        map: FIRST_FLOOR,
        x: 90,
        y: 88,
        location_name: 'Old cloakroom',
        is_active: false,
      }),
    ],
    textLocation: [
      textLocation({ id: GARDEN, location_name: 'Walled garden' }),
      textLocation({ id: RIVER_ROOM, location_name: 'River room, Mill House' }),
    ],
  };
}

/** The demo's file behind each uploaded document. */
export const files: [number, string][] = [
  [5, 'programme.pdf'],
  [6, 'tallow-lane.png'],
  [7, 'getting-here.txt'],
  [8, 'exhibitors.csv'],
  [9, 'fifteen-year-street.pptx'],
  [11, 'anreise.pdf'],
  [12, 'rain-gauge.pdf'],
  [61, 'test-streets.pdf'],
];

/**
 * A document with a `file` needs an entry with its id in `files`, and the other way round; the
 * tests compare both sets. Adding an upload therefore means two changes.
 */
export function documents({ at }: Times, addresses: Addresses): Partial<Records> {
  // `given` is spread last, so it can replace any of the fields above it. Document 10 uses this to
  // set `file` to null and link to a page outside, which is why it has no entry in `files`.
  const upload = (id: number, name: string, mimetype: string, given = {}) => {
    // The address is built from the event's name and the document's id, not from a file name, and
    // serves as both `file` and `link`.
    const address = downloadAddress(addresses, 'demo', id);
    return document({
      id,
      name,
      mimetype,
      file: address,
      link: address,
      created: at(-14, '10:00'),
      updated: at(-2, '16:30'),
      ...given,
    });
  };
  // Document 61 is left out of the module's list on purpose of its data: it exists and can be
  // referred to by id, but the module names only 5 to 12.
  return {
    documentModule: [
      documentModule({
        documentview: 'specific',
        documents: [5, 6, 7, 8, 9, 10, 11, 12],
        document_ordering: orderedBy('name'),
      }),
    ],
    document: [
      upload(5, 'Programme to print', 'application/pdf'),
      upload(6, 'Tallow Lane, before and after', 'image/png', {
        icon_toggle: 'img',
        thumbnail: '/img/tallow-lane.png',
      }),
      upload(7, 'Getting here', 'text/plain'),
      upload(8, 'List of exhibitors', 'text/csv'),
      upload(
        9,
        'Slides: The fifteen-year street',
        'application/vnd.openxmlformats-officedocument.presentationml.presentation',
      ),
      upload(10, 'Welcome page', 'text/html', {
        file: null,
        link: `${addresses.outside}pages/hello.html`,
      }),
      upload(11, 'Anreise und Unterkunft', 'application/pdf', { available_languages: ['de'] }),
      upload(12, 'Build your own rain gauge', 'application/pdf'),
      upload(61, 'How we build test streets', 'application/pdf'),
    ],
  };
}

/**
 * Start times move with the current day while each `status` is a fixed word, so stream 7 is active
 * at whatever hour the data is built.
 */
export function streams({ at }: Times): Partial<Records> {
  // Stream 10 exists but is not in the module's list. A stream that names a session, as 7 does
  // with 11 and 3 with 116, needs that session to name it back in `live_stream`; the tests check
  // the pair.
  return {
    livestreamModule: [livestreamModule({ module: 38, streams: [7, 3, 8, 9] })],
    stream: [
      stream({
        id: 7,
        title: 'Main hall',
        description: '<p>The keynote, with subtitles.</p>',
        start: at(0, '09:00'),
        status: 'active',
        poster: '/img/main-hall.png',
        agenda_session: { id: 11 },
      }),
      stream({
        id: 3,
        title: 'Doors I could not open',
        description: '<p>The picture comes on as soon as Rashid is on stage.</p>',
        start: at(0, '13:00'),
        status: 'connected',
        poster: '/img/doors.png',
        agenda_session: { id: 116 },
      }),
      stream({
        id: 8,
        title: 'Closing talk',
        description: '<p>Tomorrow afternoon.</p>',
        start: at(1, '15:30'),
        status: 'idle',
      }),
      stream({
        id: 9,
        title: 'Welcome to Morrowfield',
        description: '<p>This stream has ended. Thank you for watching.</p>',
        start: at(-1, '09:30'),
        status: 'disconnected',
        complete: true,
        poster: '/img/welcome.png',
      }),
      stream({
        id: 10,
        title: 'Technical test',
        description: '<p>Bars and a tone.</p>',
        start: at(-2, '18:00'),
        status: 'idle',
      }),
    ],
  };
}
