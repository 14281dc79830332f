/*
 * Builds one event of fixed, large counts out of a few short word lists. The records get their ids
 * and texts from a running index: numbers supplies the indexes, and remainders and divisions pick
 * the words, days and references. Records point to one another by id, so the counts at the top
 * have to fit together. Nothing here is drawn at random, so a measurement can be repeated with the
 * same records.
 */
import type { PersonRecord } from '@app/data/people/people.models';
import type { CompanyRecord } from '@app/features/directory/companies/companies.models';
import type { EventData } from '../event-data';
import {
  agendaModule,
  app,
  companiesModule,
  company,
  companyGroup,
  companyVisibility,
  board,
  limitations,
  module,
  peopleModule,
  peopleVisibility,
  person,
  qandaModule,
  question,
  session,
  theme,
  track,
  vote,
} from '../records';
import { event } from './assemble';
import { names } from './names';
import { participant } from './participants';
import { timesOf } from './times';

/**
 * Has to be no smaller than COMPANIES and QUESTIONS: company 2000 is represented by person 2000
 * and question 500 is asked by person 500.
 */
const PEOPLE = 10_000;
const SESSIONS = 2_000;
const COMPANIES = 2_000;
const TRACKS = 60;
const DAYS = 5;
const QUESTIONS = 500;

/** To measure with: as many sessions, people and companies as an event may have. */
export function large(now: Date): EventData {
  const { at } = timesOf(now, 'Europe/London');
  const perDay = SESSIONS / DAYS;
  return event(
    app({
      id: 6,
      url_name: 'large',
      name: 'World Street Congress',
      start: at(0, '08:00'),
      end: at(DAYS - 1, '20:00'),
      homepage: 20,
    }),
    [
      {
        theme: [theme()],
        limitations: [limitations()],
        module: [
          module({ id: 20, type: 'agenda', name: 'Programme', icon_text: 'event' }),
          module({ id: 25, type: 'people', name: 'People', order: 2, icon_text: 'groups' }),
          module({
            id: 27,
            type: 'companies',
            name: 'Exhibitors',
            order: 3,
            icon_text: 'business',
          }),
          module({ id: 31, type: 'qanda', name: 'Questions', order: 3, icon_text: 'help' }),
        ],
        agendaModule: [agendaModule()],
        track: numbers(TRACKS).map((index) =>
          track({
            id: index + 1,
            name: `${topics[index % topics.length]} ${Math.floor(index / topics.length) + 1}`,
            order: index + 1,
            bg_colour: colours[index % colours.length],
          }),
        ),
        session: numbers(SESSIONS).map((index) => {
          // The 400 sessions of a day are spread over 48 quarters of an hour, so eight or nine
          // begin together. Session index 437 is number 37 of day 1: 37 / 400 * 48 gives slot 4,
          // from 9:00 until slot 7, 9:45.
          const slot = Math.floor(((index % perDay) / perDay) * 48);
          const day = Math.floor(index / perDay);
          const about = topics[(index * 5) % topics.length];
          return session({
            id: index + 1,
            title: `${kinds[index % kinds.length]}: ${about} in ${towns[index % towns.length]}`,
            description: `<p>What ${towns[index % towns.length]} has tried, what it cost and what is left of
              it. With time for your questions.</p>`,
            start: at(day, timeOf(slot)),
            end: at(day, timeOf(slot + 3)),
            tracks: index % 7 ? [(index % TRACKS) + 1] : [],
            speakers: [(index * 3) % PEOPLE].map((speaker) => speaker + 1),
          });
        }),
        peopleModule: [peopleModule({ module: 25 })],
        peopleVisibility: [peopleVisibility()],
        person: numbers(PEOPLE).map((index) => personOf(index + 1)),
        companiesModule: [companiesModule({ module: 27 })],
        companyVisibility: [companyVisibility()],
        companyGroup: topics.map((label, index) => companyGroup({ uuid: `g-${index}`, label })),
        company: numbers(COMPANIES).map((index) => companyOf(index + 1)),
        qandaModule: [qandaModule()],
        board: [board()],
        question: numbers(QUESTIONS).map((index) =>
          question({
            id: index + 1,
            text: `What has ${towns[index % towns.length]} learned about ${topics[index % topics.length].toLowerCase()}?`,
            asked_by: index + 1,
            created: at(0, timeOf(index % 40)),
            num_votes: votesOf(index),
          }),
        ),
        vote: numbers(QUESTIONS)
          .flatMap((index) => numbers(votesOf(index)).map((voter) => [index + 1, voter + 1]))
          .map(([question, person], index) => vote({ id: index + 1, question, person })),
      },
    ],
  );
}

const topics = [
  'Trams',
  'Kerbs',
  'Rain gardens',
  'Night buses',
  'School streets',
  'Shade',
  'Bridges',
  'Markets',
  'Playgrounds',
  'Cycle tracks',
];
const kinds = ['Case study', 'Workshop', 'Lecture', 'Site visit', 'Debate', 'Short film', 'Report'];
const towns = [
  'Morrowfield',
  'Port Alder',
  'Harrow Vale',
  'Eastmarsh',
  'Northmere',
  'Saltwick',
  'Lower Fenn',
  'Castle Orrin',
  'Dunmoor',
  'Wexcombe',
  'Quayside',
];
/**
 * Seven colours against ten topics: tracks 1 and 11 are both about trams, but get the first and
 * the fourth colour.
 */
const colours = ['#1565C0', '#2E7D32', '#C62828', '#6A1B9A', '#EF6C00', '#00838F', '#5D4037'];

const numbers = (count: number) => Array.from({ length: count }, (_, index) => index);

/**
 * Gives 0 to 19 votes; index 3 gives 21 % 20 = 1. Both num_votes and the vote records are made
 * from it, which keeps the count shown equal to the votes there are. The voters of a question are
 * persons 1 up to that number, so nobody votes twice on one question.
 */
const votesOf = (index: number) => (index * 7) % 20;

/** Quarters of an hour from eight in the morning. */
function timeOf(quarter: number): string {
  // Not padded: quarter 4 gives "9:0" and quarter 5 "9:15". That will do for the at of timesOf,
  // which splits at the colon and turns both parts into numbers.
  return `${8 + Math.floor(quarter / 4)}:${(quarter % 4) * 15}`;
}

/** The people of the other events come first; then their first and last names meet anew. */
function personOf(id: number): PersonRecord {
  if (id <= names.length) return participant(id);
  // The last of the names is no person.
  const count = names.length - 1;
  // The remainder picks the row for first name and job, the quotient the row for last name and
  // company. If count were 100, person 250 would take them from rows 50 and 2. The quotient for
  // the highest id has to stay within the list, so PEOPLE can't grow without regard to the number
  // of names.
  const [, first_name, , job_title] = names[id % count];
  const [, , last_name, , company] = names[Math.floor(id / count)];
  const user = `guest-${id}`;
  return person({
    id,
    user,
    first_name,
    last_name,
    job_title,
    company,
    email: `${user}@example.org`,
  });
}

/** Named after two people: each pair meets once. */
function companyOf(id: number): CompanyRecord {
  const count = names.length - 1;
  const [, , first] = names[id % count];
  // The distance to the first name grows by one with each round through the list. If count were
  // 100, company 250 would join rows 50 and 53. The added 1 keeps a company of the first round
  // from bearing the same row twice.
  const [, , second] = names[((id % count) + 1 + Math.floor(id / count)) % count];
  return company({
    id,
    company_name: `${first} & ${second}`,
    logo: id % 3 ? `/img/company-${id % 60}.png` : null,
    about: `<p>Makers of things for the streets of ${towns[id % towns.length]}.</p>`,
    groups: [`g-${id % topics.length}`],
    representatives: [id],
  });
}
