/*
 * Builds an event that begins 30 days after now, which gives the countdown on its welcome page
 * something to count. Sessions, posts and documents refer to people, tracks and files by id, and
 * all of these are made in the same call. What is no record goes to event as a last argument: the
 * terms and who has accepted them, the sign-on provider and the names of the files.
 */
import type { EventData } from '../event-data';
import {
  agendaModule,
  app,
  document,
  documentModule,
  feedModule,
  htmlModule,
  language,
  limitations,
  module,
  peopleModule,
  peopleVisibility,
  post,
  session,
  theme,
  track,
} from '../records';
import { addressesOf, downloadAddress } from './addresses';
import { event } from './assemble';
import { participants } from './participants';
import { timesOf } from './times';

/** A private event with terms, a sign-on of its own and a countdown: it is still to come. */
export function members(now: Date, address: string): EventData {
  // Two ways to tell time: at takes a day and a clock time in New York, ago takes minutes back
  // from now. The posts use ago, so post 1 with 3000 minutes is 50 hours old and post 2 with 1500
  // is 25. The zone has to be the same as the app's timezone below, or the sessions would show at
  // other hours than those written here.
  const { at, ago } = timesOf(now, 'America/New_York');
  // The two documents get their download addresses from this, by the numbers 1 and 2. The same
  // numbers are the document ids, the list in documentModule and the keys of files at the end; a
  // new paper has to be added in all of these places.
  const addresses = addressesOf(address);
  // Joined to "pages/sign-on.html" without a slash between, so it has to end with one.
  const home = addresses.home;
  // The app and the language records share this list, so a language added here reaches both.
  const languages = [language(), language({ id: 2, language_code: 'fr', title: 'Français' })];
  // Shared by the app and the theme records, as the languages are.
  const look = theme({ primary_color: '#4527A0', accent_color: '#00BFA5' });
  // Day, start and end travel as one tuple, so [30, '09:30', '11:00'] reads as a single time. The
  // description is wrapped in a paragraph here and should come without one. Speakers have to be
  // among the 70 participants, the highest used being 64; a session that names no tracks gets an
  // empty list.
  const talk = (
    id: number,
    [day, start, end]: [number, string, string],
    title: string,
    description: string,
    speakers: number[],
    tracks: number[] = [],
  ) =>
    session({
      id,
      title,
      description: `<p>${description}</p>`,
      start: at(day, start),
      end: at(day, end),
      speakers,
      tracks,
    });
  // The number 23 ties the welcome page to the papers: its link leads to /members/modules/23, the
  // id of the document module. Change one and the link no longer finds the other.
  return event(
    app({
      id: 2,
      url_name: 'members',
      name: 'Members’ Assembly',
      start: at(30, '09:00'),
      end: at(31, '17:00'),
      timezone: 'America/New_York',
      twenty_four_hour_time: false,
      privacy: 'private',
      email_validation: true,
      languages,
      homepage: 10,
      theme: look,
      can_chat: false,
    }),
    [
      {
        theme: [look],
        limitations: [limitations({ chat: false })],
        language: languages,
        module: [
          module({ type: 'html', name: 'Welcome' }),
          module({ id: 20, type: 'agenda', name: 'Agenda', order: 2, icon_text: 'event' }),
          module({ id: 24, type: 'people', name: 'Members', order: 3, icon_text: 'groups' }),
          module({ id: 23, type: 'document', name: 'Papers', order: 4, icon_text: 'description' }),
          module({ id: 36, type: 'feed', name: 'Notice board', order: 5, icon_text: 'forum' }),
        ],
        htmlModule: [
          htmlModule({
            module: 10,
            html: `<h2>See you soon!</h2><p>Once a year the members decide where the forum goes next.</p>
              <tx-countdown-timer></tx-countdown-timer>
              <p>Please read the <a href="/members/modules/23">papers</a> before the vote.</p>`,
          }),
        ],
        agendaModule: [agendaModule()],
        track: [track({ id: 1, name: 'Votes', bg_colour: '#AD1457' })],
        session: [
          talk(1, [30, '09:00', '09:30'], 'Arrival', 'Coffee, badges and old friends.', []),
          talk(
            2,
            [30, '09:30', '11:00'],
            'Report of the board',
            'What we did, what it cost and what we would rather not repeat.',
            [21, 39],
          ),
          talk(
            3,
            [30, '11:30', '12:30'],
            'Where shall we meet next year?',
            'Three towns present themselves. Then we vote.',
            [4, 24],
            [1],
          ),
          talk(4, [30, '14:00', '16:00'], 'Working groups', 'One table, one topic, one page.', [9]),
          talk(
            5,
            [31, '10:00', '11:30'],
            'Election of the board',
            'Five seats, nine candidates, one minute each.',
            [64],
            [1],
          ),
          talk(6, [31, '12:00', '13:00'], 'Closing lunch', 'With the famous rice pudding.', []),
        ],
        peopleModule: [peopleModule()],
        peopleVisibility: [peopleVisibility({ phone: false, address: false })],
        person: participants(70),
        documentModule: [documentModule({ documents: [1, 2] })],
        document: [
          document({
            id: 1,
            name: 'Report of the board',
            file: downloadAddress(addresses, 'members', 1),
            link: downloadAddress(addresses, 'members', 1),
          }),
          document({
            id: 2,
            name: 'Accounts',
            mimetype: 'text/csv',
            file: downloadAddress(addresses, 'members', 2),
            link: downloadAddress(addresses, 'members', 2),
          }),
        ],
        feedModule: [feedModule()],
        post: [
          post({
            id: 1,
            author: 21,
            text: 'The papers for the assembly are online.',
            created: ago(3000),
            likes: [3, 5, 9],
          }),
          post({
            id: 2,
            author: 39,
            text: 'Two rooms are still free at the Harbour Inn. Ask for the members’ price.',
            created: ago(1500),
          }),
        ],
      },
    ],
    {
      terms: {
        synopsis: `<p>We keep your name, your e-mail address and how you voted on lunch. How you voted on
          anything else is secret, also to us.</p>`,
        terms: `<h3>What we keep</h3><p>Your name, job, company and e-mail address, and the messages that you
          post on the notice board.</p><h3>Who sees it</h3><p>The other members. Nobody else, and no
          advertisers.</p><h3>For how long</h3><p>Until one year after your last assembly, or until you ask
          us to delete it in your profile.</p>`,
      },
      termsAcceptedBy: ['ann', 'ben', 'eve'],
      identityProviders: [
        {
          label: 'Acme ID',
          login_url: `${home}pages/sign-on.html?app=members`,
          logo_image: '/img/acme-id.png',
          image: null,
        },
      ],
      files: new Map([
        [1, 'board-report.pdf'],
        [2, 'accounts.csv'],
      ]),
    },
  );
}
