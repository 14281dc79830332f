/*
 * Checks the seeded events for broken references and for facts that are stored twice and disagree.
 * A table says which fields hold ids of which record types; the first test walks all records by
 * it, collects each fault as a sentence and compares the whole list with an empty one. The second
 * compares counts, back references and lookup maps. Two further tests, outside the loop over
 * events, cover times: that a session is running at each tested hour, and that days follow the
 * event's own zone.
 */
import { describe, expect, it } from 'vitest';
import type { ActionName } from '@app/shell/actions/actions.models';
import { catalogue, type RecordKey, type RecordTypes } from '../catalogue';
import type { EventData } from '../event-data';
import { seedEvents } from '.';
import { timesOf } from './times';

/**
 * With several types, an id counts as found when any one of them has it.
 */
type Targets = RecordKey | RecordKey[];
/**
 * Keys and fields are checked against the record types, so a misspelt or renamed field fails to
 * compile instead of silently going unchecked.
 */
type Links = { [T in RecordKey]?: { [F in keyof RecordTypes[T]]?: Targets } };

/**
 * A location is a bare number that does not say which of these types it means, which is why ids
 * must be unique across all three.
 */
const places: RecordKey[] = ['map', 'pindrop', 'textLocation'];

/** The fields that name other records, and what these are. */
const links: Links = {
  widgetRow: { widget: 'module' },
  widgetColumn: { row: 'widgetRow' },
  portalApp: { module: 'module' },
  observer: { actions: 'action' },
  person: { documents: 'document', peoplegroups: 'peopleGroup' },
  socialInfo: { profile: 'person' },
  customFieldGroup: { custom_fields: 'customField' },
  customFieldValue: { custom_field: 'customField', object_id: ['person', 'company'] },
  session: {
    agenda: 'module',
    tracks: 'track',
    location: places,
    speakers: 'person',
    documents: 'document',
    qanda: 'board',
    livepoll: 'livePollGroup',
    survey: 'pollGroup',
    live_stream: 'stream',
  },
  track: { agenda: 'module', parent_track: 'track', child_tracks: 'track' },
  map: { module: 'module' },
  pindrop: { map: 'map' },
  stream: { agenda_session: 'session' },
  company: {
    location: places,
    groups: 'companyGroup',
    representatives: 'person',
    documents: 'document',
  },
  companySocialInfo: { company: 'company' },
  booth: { module: 'module', location: places, more: 'booth' },
  board: { session: 'session' },
  question: { qanda: 'board', asked_by: 'person' },
  vote: { question: 'question', person: 'person' },
  pollGroup: { livepollgroup: 'livePollGroup' },
  poll: { pollgroup: 'pollGroup' },
  choicePoll: { poll: 'poll' },
  ratingPoll: { poll: 'poll' },
  textPoll: { poll: 'poll' },
  pollChoice: { poll: 'choicePoll' },
  intermission: { pollgroup: 'pollGroup' },
  pollResponse: { poll: 'poll', person: 'person' },
  livePollGroup: { object_id: ['poll', 'intermission'] },
  challenge: { module: 'module' },
  attempt: { person: 'person', challenge: 'challenge' },
  completedChallenge: { challenge: 'challenge' },
  post: { module: 'module', author: 'person', likes: 'person' },
  comment: { module: 'module', feed_post: 'post', author: 'person', likes: 'person' },
  alert: { groups: 'peopleGroup' },
  chat: { peers: 'person' },
  chatMessage: { chat: 'chat', sender: 'person', read_by: 'person' },
  meeting: {
    created_by: 'person',
    selected_revision: 'meetingRevision',
    participants: 'person',
  },
  meetingRevision: {
    meeting_proposal: 'meeting',
    participants: 'person',
    accepted_by: 'person',
    location: 'meetingPlace',
    proposed_by: 'person',
  },
  meetingPlace: { location: places },
  note: { object_id: 'session' },
  mapModule: { maps: 'map' },
  documentModule: { documents: 'document' },
  peopleModule: { people: 'person', peoplegroups: 'peopleGroup' },
  companiesModule: { companies: 'company', company_groups: 'companyGroup' },
  infoboothModule: { infobooths: 'booth' },
  qandaModule: { qandas: 'board' },
  surveyModule: { pollgroups: 'pollGroup' },
  livePollingModule: { livepollgroup: 'livePollGroup' },
  challengeModule: { challenges: 'challenge' },
  livestreamModule: { streams: 'stream' },
};

/**
 * What the `value` of an action refers to. Actions not listed here are passed over, such as
 * `OPEN_DIALOG`, whose value is a text and not an id.
 */
const opens: Partial<Record<ActionName, RecordKey>> = {
  OPEN_MODULE: 'module',
  OPEN_INFOBOOTH: 'booth',
  OPEN_COMPANY: 'company',
  OPEN_SESSION: 'session',
  OPEN_MAP: 'map',
  OPEN_PROFILE: 'person',
  OPEN_SURVEY: 'pollGroup',
  OPEN_DOCUMENT: 'document',
  OPEN_QANDA: 'board',
  OPEN_LIVE_POLL: 'livePollGroup',
  OPEN_AGENDA_FILTERS: 'module',
};

/**
 * The middle part of a link inside the event, as in `/demo/session/112`, and the type its number
 * belongs to.
 */
const screens: Record<string, RecordKey> = { modules: 'module', session: 'session' };

// Spreading the map gives pairs of a name and a function that makes the event, which become the
// two arguments here.
describe.each([...seedEvents(new Date())])('the event "%s"', (name, make) => {
  // Built once while tests are collected and shared by both tests below, so neither may change it.
  const data = make();
  // Ids are kept as strings, so that 14 in a record and '14' in an action's value match.
  const ids = Object.fromEntries(
    types().map((type) => [type, new Set(recordsOf(data, type).map((one) => idOf(type, one)))]),
  ) as Record<RecordKey, Set<string>>;

  /** What is wrong, in words: a list of them says more than the first one that failed. */
  const faults: string[] = [];
  // Notes a fault and carries on, so one run shows all broken references and not just the first.
  const refer = (from: string, targets: Targets, id: unknown) => {
    if (![targets].flat().some((type) => ids[type].has(String(id)))) {
      faults.push(`${from} names the ${targets} ${id}, which does not exist`);
    }
  };

  it('names only what exists, each under one id', () => {
    for (const type of types()) {
      const records = recordsOf(data, type);
      // A repeated id makes the set smaller than the list. A single missing id does not, but it
      // turns into the text 'undefined', hence the second condition.
      if (ids[type].size < records.length || ids[type].has('undefined')) {
        faults.push(`${type}: an id is missing or stands twice`);
      }
      for (const record of records) {
        const from = `${type} ${idOf(type, record)}`;
        // A record without an `app` field counts as belonging to this event; only a different name
        // is a fault.
        const { app = name } = record;
        if (app !== name) faults.push(`${from} belongs to the event "${app}"`);
        // Types without an entry in `links` have no references to check, and the empty object
        // skips them.
        for (const [field, targets] of Object.entries(links[type] ?? {}) as [string, Targets][]) {
          for (const id of idsIn(record[field])) refer(`${from}, ${field},`, targets, id);
        }
      }
    }
    // Each set is already free of repeats, so a shorter set here means that two types share an id,
    // for instance a map and a pin both numbered 30.
    const shared = places.flatMap((type) => [...ids[type]]);
    if (new Set(shared).size < shared.length) faults.push('places share an id');

    for (const { module, type } of moduleSettings(data)) refer(type, 'module', module);
    // The search also returns the object of all records, because it has a table named `action`.
    // Its value is a list, which matches no key in `opens`, so it drops out in the next step.
    for (const action of nested(data, 'action')) {
      const target = opens[action.action as ActionName];
      if (target) refer(`action ${action.id}`, target, action.value);
    }
    // Groups can sit at any depth, so they are found by their `people` field and not through
    // `links`.
    for (const group of nested(data, 'people')) {
      for (const id of idsIn(group.people)) refer('a group of people', 'person', id);
    }
    // Rich text is searched in its JSON form, where quotes inside a string are escaped; that is
    // why the pattern expects a backslash before each quote. It only sees links of exactly three
    // parts ending in a number, so outside addresses are not touched.
    for (const [, event, screen, id] of JSON.stringify(data.records).matchAll(
      /href=\\"\/(\w+)\/(\w+)\/(\d+)\\"/g,
    )) {
      // The type is looked up only when the screen is known; otherwise `refer` would have no set
      // of ids to search.
      if (event !== name || !screens[screen]) faults.push(`a link to /${event}/${screen}/${id}`);
      else refer('a link', screens[screen], id);
    }

    // The homepage is either a module's id or an object that carries it.
    const { homepage } = data.app;
    refer('the event', 'module', typeof homepage === 'number' ? homepage : homepage.id);
    for (const [person, lists] of data.ownLists) {
      refer('own lists', 'person', person);
      for (const id of lists.personal_agenda) refer('an agenda', 'session', id);
      for (const id of [...lists.read_alerts, ...lists.archived_alerts])
        refer('a mark', 'alert', id);
    }
    for (const { person } of data.game.players) refer('the game', 'person', person);
    // The keys are ids of completed challenges and the values the people who completed them.
    for (const [id, person] of data.game.completedBy) {
      refer('the game', 'completedChallenge', id);
      refer('the game', 'person', person);
    }
    // The only assertion of this test. It has to stay last, after everything that can add a fault.
    expect(faults).toEqual([]);
  });

  it('agrees with itself', () => {
    const { records, game } = data;
    // The reverse of the check above: there each settings record needs a module, here each module
    // needs a settings record.
    const modules = new Set(moduleSettings(data).map(({ module }) => module));
    expect(records.module.filter(({ id }) => !modules.has(id))).toEqual([]);

    // The default sort compares numbers as text, so 5, 11, 61 becomes 11, 5, 61. That does no harm
    // here, as both sides are sorted the same way.
    const idList = (list: { id: number }[]) => list.map(({ id }) => id).sort();
    // Null stands for no limit, and such sessions must have no entry among the remaining places.
    const limited = records.session.filter(({ capacity }) => capacity !== null);
    expect([...data.remainingPlaces.keys()].sort()).toEqual(idList(limited));
    expect([...game.codes.keys()].sort()).toEqual(idList(records.challenge));
    expect([...game.completedBy.keys()].sort()).toEqual(idList(records.completedChallenge));
    const uploads = records.document.filter(({ file }) => file);
    expect([...data.files.keys()].sort()).toEqual(idList(uploads));

    for (const { id, num_votes } of records.question) {
      expect(records.vote.filter(({ question }) => question === id)).toHaveLength(num_votes);
    }
    for (const { id, session } of records.board) {
      // A board that no session names must itself say null, so undefined is turned into null
      // before comparing.
      expect(records.session.find((each) => each.qanda === id)?.id ?? null).toBe(session);
    }
    for (const { id, agenda_session } of records.stream) {
      // Without a session both sides are undefined, which passes: a stream may stand alone as long
      // as no session claims it.
      expect(records.session.find((each) => each.live_stream === id)?.id).toBe(agenda_session?.id);
    }
    for (const { id, r_last_message } of records.chat) {
      // Takes the last message by its place in the list, not by its time, so messages of a chat
      // have to be listed oldest first.
      const last = records.chatMessage.filter(({ chat }) => chat === id).at(-1);
      // An empty chat needs null on both sides. Otherwise the stored message may hold fewer fields
      // than the real one, but those it has must match.
      expect(last ?? null).toEqual(r_last_message && expect.objectContaining(r_last_message));
    }
    // Times are compared as text, which works because ISO times in one format sort by date. Equal
    // times fail, so no session may have zero length.
    for (const { start, end } of records.session) expect(start < end).toBe(true);
  });
});

it('has something on at any hour, also on the days when clocks change', () => {
  const hours = Array.from({ length: 24 }, (_, hour) => hour);
  for (const day of ['2027-03-28', '2027-10-31', '2027-12-31']) {
    for (const hour of hours) {
      // A date alone is parsed as midnight UTC, so hour 13 means 13:00 UTC whatever the zone of
      // the event or the machine.
      const now = new Date(Date.parse(day) + hour * 3_600_000);
      const { session } = seedEvents(now).get('demo')!().records;
      const time = now.toISOString();
      // The start belongs to a session and the end does not, so where one ends at 10:00 another
      // must have started by then.
      expect(session.some(({ start, end }) => start <= time && time < end)).toBe(true);
    }
  }
});

it('reckons days in the zone of the event', () => {
  // On this day London's clocks go forward, so it lasts 23 hours: it starts at 00:00 UTC, and its
  // end at 24:00 local time is already 23:00 UTC.
  const london = timesOf(new Date('2027-03-28T12:00:00Z'), 'Europe/London');
  expect([london.at(0, '00:00'), london.at(0, '24:00')]).toEqual([
    '2027-03-28T00:00:00.000Z',
    '2027-03-28T23:00:00.000Z',
  ]);
  // At 20:00 UTC it is 05:00 the next morning in Tokyo, so day 0 is the first of April and 10:00
  // there is 01:00 UTC.
  const tokyo = timesOf(new Date('2027-03-31T20:00:00Z'), 'Asia/Tokyo');
  expect(tokyo.at(0, '10:00')).toBe('2027-04-01T01:00:00.000Z');
});

type Fields = Record<string, unknown>;

function types(): RecordKey[] {
  return Object.keys(catalogue) as RecordKey[];
}

function recordsOf(data: EventData, type: RecordKey): Fields[] {
  return data.records[type] as unknown as Fields[];
}

/**
 * The catalogue says which field holds the id of a type, so nothing here assumes that it is called
 * `id`.
 */
function idOf(type: RecordKey, record: Fields): string {
  return String(record[catalogue[type].id]);
}

/** Ids stand alone or in lists, and some as the record itself. */
function idsIn(value: unknown): unknown[] {
  // 7 gives [7], { id: 11 } gives [11], and null or undefined gives an empty list, so an unset
  // reference is never reported.
  const list = Array.isArray(value) ? value : [value];
  return list.filter((id) => id != null).map((id) => (typeof id === 'object' ? id.id : id));
}

/**
 * Pairs each settings record with its module. Live polling record 81 names module 33 and counts as
 * 33; a record without a `module` field counts under its own id.
 */
function moduleSettings(data: EventData) {
  return types()
    .filter((type) => catalogue[type].settingsOf)
    .flatMap((type) =>
      recordsOf(data, type).map(({ module, id }) => ({ type, module: (module ?? id) as number })),
    );
}

/** All objects with this field, however deep they stand in the records. */
function nested(value: object, field: string): Fields[] {
  // Goes down through lists and objects alike. The data must not contain cycles, or this would not
  // end.
  const inside = Object.values(value).flatMap((part) =>
    part && typeof part === 'object' ? nested(part, field) : [],
  );
  // Lists are searched but not returned themselves, and an object comes before the matches inside
  // it.
  return field in value && !Array.isArray(value) ? [value as Fields, ...inside] : inside;
}
