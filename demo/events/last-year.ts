/*
 * Builds a two-day event whose dates lie 60 and 59 days before now, so that it is over whenever
 * the demo starts. The local helper talk turns a few values into a session, and event puts the
 * records together with the settings from app. Chat is off both in the app and in its limitations.
 */
import type { EventData } from '../event-data';
import { agendaModule, app, htmlModule, limitations, module, session, theme } from '../records';
import { event } from './assemble';
import { participants } from './participants';
import { timesOf } from './times';

/** An event that is over, closed to all who did not take part. */
export function lastYear(now: Date): EventData {
  // Days are counted on the calendar, not in hours: from 10 March, day -60 leads back into
  // January, and 09:00 stays 09:00 in London even if the clocks changed in between.
  const { at } = timesOf(now, 'Europe/London');
  // One object serves as the app's theme and as the theme record, so the two can't differ.
  const look = theme({
    primary_color: '#37474F',
    accent_color: '#FFCA28',
    background_image: '/img/autumn-leaves.png',
  });
  // Takes the hour alone and makes each talk 45 minutes long: "14" becomes 14:00 to 14:45.
  // Speakers are person ids and have to lie within the 50 participants made below.
  const talk = (id: number, day: number, time: string, title: string, speakers: number[]) =>
    session({
      id,
      title,
      description: '<p>The slides are in the library on Mill Street.</p>',
      start: at(day, `${time}:00`),
      end: at(day, `${time}:45`),
      speakers,
    });
  return event(
    app({
      id: 5,
      url_name: 'lastyear',
      name: 'Morrowfield City Forum, last year',
      start: at(-60, '09:00'),
      end: at(-59, '17:00'),
      twenty_four_hour_time: false,
      privacy: 'secure',
      homepage: 10,
      theme: look,
      can_chat: false,
      allow_universal_search: false,
    }),
    [
      {
        theme: [look],
        limitations: [limitations({ chat: false })],
        module: [
          module({ type: 'html', name: 'Thank you' }),
          module({ id: 20, type: 'agenda', name: 'What we heard', order: 2, icon_text: 'event' }),
        ],
        person: participants(50),
        htmlModule: [
          htmlModule({
            module: 10,
            html: `<h2>It was a pleasure</h2><p>Eighty-four guests, nineteen talks, one flooded cellar. We
              learned from all of them.</p>`,
          }),
        ],
        agendaModule: [agendaModule()],
        session: [
          talk(1, -60, '09', 'Why towns forget their rivers', [1]),
          talk(2, -60, '11', 'A bus stop is a living room', [2]),
          talk(3, -60, '14', 'The cellar: a report from below', [14, 44]),
          talk(4, -59, '10', 'Trees do not read plans', [8, 35]),
          talk(5, -59, '13', 'Who owns the pavement?', [5]),
        ],
      },
    ],
  );
}
