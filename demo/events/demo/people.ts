/*
 * Creates the participants with their groups, the lists for the people modules, social links and
 * custom fields. A person's id is the position in `names` counted from one, so inserting a name in
 * the middle shifts everyone after it away from the texts, scores and references that use fixed
 * ids. `personOf` collects the details for one id and asks `groupsOf` and `scoreOf` for the rest.
 * Whoever has a text in `speakers` is treated as a speaker here.
 */
import type { PersonRecord } from '@app/data/people/people.models';
import {
  customField,
  customFieldGroup,
  customFieldValue,
  peopleGroup,
  peopleModule,
  peopleVisibility,
  socialInfo,
} from '../../records';
import type { Records } from '../assemble';
import { names } from '../names';
import { participant } from '../participants';

/**
 * Ann, Ben and Tom are picked out by their position in `names`, and other parts of the event refer
 * to them by these constants. If the list is reordered, the numbers have to follow.
 */
export const ANN = 5;
export const BEN = 9;
export const TOM = 13;
/** An account that no list shows. */
const CONTROL_ROOM = 121;

/**
 * The alerts repeat 'pg-1' and 'pg-3' as plain strings, so a new value here must be carried over
 * to them.
 */
const SPEAKERS = 'pg-1';
const VOLUNTEERS = 'pg-2';
const ORGANISERS = 'pg-3';

/** What the speakers tell about themselves, by person id. */
const speakers: Record<number, string> = {
  1: `<p>Amélie studies where rain goes once it has hit a roof. Her group at Eastmarsh has measured the
    gutters of four hundred houses, through nine winters.</p><p>She keeps a rain gauge on her own
    balcony and does not trust anybody who does not.</p>`,
  2: `<p>José drove the night bus for eleven years before he began to plan it. He runs 140 buses and
    answers passengers' letters himself, on Fridays.</p>`,
  3: `<p>Ngozi leads planning in Morrowfield. Under her the town has rebuilt thirty-one streets, each
    with the people who live on it at the table.</p><p>Before that she taught geography, which she
    calls the better training.</p>`,
  4: `<p>Søren looks after 310 km of cycle track in Port Alder, a town with rain on two days of three
    and more cyclists than drivers all the same.</p>`,
  5: `<p>Ann builds test streets: forty metres of kerb, paint and lamp posts in a hall, where people try
    a crossing before it is poured in concrete.</p><p>Ask her about tactile paving. You will not get
    away for an hour.</p>`,
  6: `<p>Łukasz teaches traffic lights to wait for people instead of the other way round.</p>`,
  7: `<p>Priya asks tenants what their landlords' surveys leave out: draughts, stairs, and who has the
    key to the garden.</p>`,
  8: `<p>Zoë designs parks that are meant to be sat on, climbed and flooded.</p>`,
  10: `<p>Mateus moves four thousand parcels a day on three wheels, uphill included.</p>`,
  11: `<p>Hana connects roofs, batteries and heat pumps so that a whole block shares one cable.</p>`,
  12: `<p>Idris has modelled heat in towns since the time when nobody asked for it. He now spends half
    his week with the councils that do.</p>`,
  14: `<p>Freyja draws drains that children play in and engineers come to photograph.</p>`,
  15: `<p>Kwabena has closed forty-two streets to cars at school time and reopened only one.</p>`,
  16: `<p>Chiara lights paths for people and leaves the dark to the bats.</p>`,
  18: `<p>Rashid rolls through new buildings before they open and writes down each door that he could not
    pass.</p>`,
  19: `<p>Mei-Ling writes prescriptions for walks, and checks with the council that there is a pavement
    to take them on.</p>`,
  20: `<p>Seun turns spreadsheets that towns publish into maps that people read.</p>`,
};

/**
 * Eight entries, because `personOf` picks one with `id % 8`. A list of another length needs
 * another divisor, or some entries are never reached or some ids find nothing. The empty ones
 * stand for people who wrote nothing about themselves.
 */
const remarks = [
  'Here for the drainage talks, staying for the cake.',
  'First time at the forum. Say hello!',
  'Looking for two more towns to join our lighting trial.',
  'I will be at the coffee bar most mornings.',
  'Happy to show visitors round Morrowfield on foot.',
  '',
  'Collects photographs of benches. Yes, really.',
  '',
];

export function people(): Partial<Records> {
  // The three people modules show three ways to fill a list. Module 24 names persons one by one,
  // in an order that is not that of their ids, 25 keeps the defaults of its record, and 26 names
  // groups instead of persons.
  return {
    person: names.map((_, index) => personOf(index + 1)),
    peopleGroup: [
      peopleGroup({ uuid: SPEAKERS, label: 'Speakers' }),
      peopleGroup({ uuid: VOLUNTEERS, label: 'Volunteers' }),
      peopleGroup({ uuid: ORGANISERS, label: 'Organising team' }),
    ],
    peopleVisibility: [peopleVisibility()],
    peopleModule: [
      peopleModule({
        module: 24,
        people_display: 'people',
        people: [3, 12, 1, 5, 8, 2, 20, 11, 18, 14],
      }),
      peopleModule({ module: 25 }),
      peopleModule({
        module: 26,
        people_display: 'peoplegroups',
        peoplegroups: [ORGANISERS, VOLUNTEERS],
      }),
    ],
    socialInfo: [
      socialInfo({
        uuid: 's-1',
        profile: ANN,
        site: 'twitter',
        info: 'ann_demo, https://twitter.com/pavementlabs_demo',
      }),
      socialInfo({ uuid: 's-2', profile: ANN, site: 'linkedin', info: 'https://example.org/ann' }),
      socialInfo({ uuid: 's-3', profile: BEN, site: 'instagram', info: 'tallow_lane_demo' }),
      socialInfo({ uuid: 's-4', profile: 3, site: 'linkedin', info: 'https://example.org/ngozi' }),
      socialInfo({ uuid: 's-5', profile: 20, site: 'youtube', info: 'https://example.org/maps' }),
    ],
  };
}

function personOf(id: number): PersonRecord {
  // True for those with a text in `speakers`, whatever the programme says: Ben, with id 9, is on
  // stage in two sessions but has no text there and so counts as no speaker here.
  const speaks = id in speakers;
  // Person 9 has no speaker text and gets remark 1, as 9 % 8 is 1. Person 13 gets remark 5, which
  // is empty; the `&&` then passes on the empty string instead of wrapping it in an empty
  // paragraph. The other remainders spread visible and hidden phone numbers, mail addresses and
  // places over the list, so that each case occurs. Padding gives the id three digits, which suits
  // ids up to 999.
  return participant(id, {
    about: speakers[id] ?? (remarks[id % 8] && `<p>${remarks[id % 8]}</p>`),
    peoplegroups: groupsOf(id),
    phone: `+44 20 7946 0${String(id).padStart(3, '0')}`,
    show_phone: id % 5 === 0,
    show_email: speaks || id % 3 === 0,
    website: speaks ? `https://example.org/speakers/${id}` : '',
    address: id === ANN ? '14 Tallow Lane, Morrowfield' : '',
    location: id % 2 ? 'Morrowfield' : '',
    documents: id === ANN ? [61] : [],
    show_in_people_modules: id !== CONTROL_ROOM,
    challenge_score: scoreOf(id),
  });
}

/** Points in the game. Ann has ten for a challenge and five from the organisers. */
export function scoreOf(person: number): number {
  // Has to come before the formula, which would give Tom 80, the highest score it can reach: 13 *
  // 13 is 169, and 169 % 17 is 16.
  if (person === TOM) return 0;
  // Everybody else gets a multiple of five from 0 to 80. For Ben, 9 * 13 is 117, the remainder by
  // 17 is 15, and the score is 75. The results repeat after seventeen people, so ties occur.
  return person === ANN ? 15 : ((person * 13) % 17) * 5;
}

/**
 * A person can be in several groups or in none, in which case the list is empty. The id must exist
 * in `names`, since taking apart a missing entry would throw.
 */
function groupsOf(id: number): string[] {
  const [, , , job, company] = names[id - 1];
  const groups = id in speakers ? [SPEAKERS] : [];
  // Ben is a volunteer whatever job the list of names gives him.
  if (job === 'Volunteer' || id === BEN) groups.push(VOLUNTEERS);
  // The control room account is kept out even if its company matches, so it does not turn up among
  // the organisers in module 26, which lists people by group.
  if (company === 'Morrowfield City Forum' && id !== CONTROL_ROOM) groups.push(ORGANISERS);
  return groups;
}

export function customFields(): Partial<Records> {
  // `as const` keeps the word 'people' as a literal type; otherwise it would widen to `string` and
  // no longer fit a field that accepts certain words only. Inside this function the name hides the
  // exported `people`.
  const people = { field_type: 'people' } as const;
  const companies = { field_type: 'companies' } as const;
  const byAdmin = { editable: 'admin' } as const;
  // Fields, groups and values are tied together by uuid: value 'v-4' fills field 'f-4' for Ann.
  // Fields for persons run from 'f-1', those for companies from 'f-11'. The groups hold just the
  // first two fields of each kind, and the hidden fields have values too. Company 2 has a single
  // value, so the other fields stay empty for it.
  return {
    customField: [
      customField({ ...people, uuid: 'f-1', key: 'Diet', display: 'person', order: 1 }),
      customField({
        ...people,
        uuid: 'f-2',
        key: 'Ask me about',
        data_type: 'paragraph',
        order: 2,
        tooltip: 'Two or three things that you like to talk about.',
      }),
      customField({ ...people, uuid: 'f-3', key: 'My work', data_type: 'url', order: 3 }),
      customField({
        ...people,
        ...byAdmin,
        uuid: 'f-4',
        key: 'Ticket',
        display: 'person',
        order: 4,
        bg_color: '#fff3cd',
      }),
      customField({ ...people, ...byAdmin, uuid: 'f-5', key: 'Remark', display: 'hidden' }),
      customField({ ...companies, ...byAdmin, uuid: 'f-11', key: 'Founded', order: 1 }),
      customField({
        ...companies,
        uuid: 'f-12',
        key: 'What we are looking for',
        data_type: 'paragraph',
        order: 2,
      }),
      customField({ ...companies, uuid: 'f-13', key: 'Open jobs', data_type: 'url', order: 3 }),
      customField({ ...companies, uuid: 'f-14', key: 'Stand crew', display: 'person', order: 4 }),
      customField({ ...companies, ...byAdmin, uuid: 'f-15', key: 'Invoice', display: 'hidden' }),
    ],
    customFieldGroup: [
      customFieldGroup({ ...people, id: 1, key: 'About you', custom_fields: ['f-1', 'f-2'] }),
      customFieldGroup({ ...companies, id: 2, key: 'Facts', custom_fields: ['f-11', 'f-12'] }),
    ],
    customFieldValue: [
      personValue('v-1', 'f-1', ANN, 'Vegetarian, no celery'),
      personValue(
        'v-2',
        'f-2',
        ANN,
        'Kerbs, crossings and why your ramp is too steep.\nAlso: sourdough.',
      ),
      personValue('v-3', 'f-3', ANN, 'https://example.org/test-streets'),
      personValue('v-4', 'f-4', ANN, 'Speaker, all days'),
      personValue('v-5', 'f-5', ANN, 'Needs a lapel microphone'),
      personValue('v-6', 'f-1', BEN, 'Eats everything'),
      personValue('v-7', 'f-2', BEN, 'How to get forty neighbours into one room.'),
      personValue('v-8', 'f-4', BEN, 'Volunteer'),
      companyValue('v-11', 'f-11', 1, '1987'),
      companyValue('v-12', 'f-12', 1, 'Two towns on a slope that would like to stay dry.'),
      companyValue('v-13', 'f-13', 1, 'https://example.org/brightwater/jobs'),
      companyValue('v-14', 'f-14', 1, 'Freyja and Dmitri'),
      companyValue('v-15', 'f-15', 1, 'Paid'),
      companyValue('v-16', 'f-11', 2, '2014'),
    ],
  };
}

/**
 * Sets no `content_type` and so relies on the default of `customFieldValue`. The id is stored as a
 * string.
 */
function personValue(uuid: string, custom_field: string, person: number, value: string) {
  return customFieldValue({ uuid, custom_field, object_id: String(person), value });
}

/**
 * The type has to be given here, because the number alone does not tell company 1 from person 1.
 */
function companyValue(uuid: string, custom_field: string, company: number, value: string) {
  return customFieldValue({
    uuid,
    custom_field,
    content_type: 'companies',
    object_id: String(company),
    value,
  });
}
