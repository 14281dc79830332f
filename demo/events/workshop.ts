/*
 * Builds a one-day event with a single page and no sessions. The records go to event in one group,
 * while the passcode is handed over beside them as an option; the app itself only says by
 * toggle_passcode that there is one.
 */
import type { EventData } from '../event-data';
import { app, htmlModule, limitations, module, theme } from '../records';
import { event } from './assemble';
import { participants } from './participants';
import { timesOf } from './times';

/** As small as an event can be: one page, opened with a passcode, on a dark background. */
export function workshop(now: Date): EventData {
  // Day 0 is today in Tokyo, not where the server runs: at 20:00 UTC on the 1st it is already the
  // 2nd there, and the workshop takes place on the 2nd.
  const { at } = timesOf(now, 'Asia/Tokyo');
  // The app names its theme by number here, so the 4 has to match the id of the theme record.
  return event(
    app({
      id: 3,
      url_name: 'workshop',
      name: 'Paper Street Workshop',
      start: at(0, '10:00'),
      end: at(0, '18:00'),
      timezone: 'Asia/Tokyo',
      toggle_passcode: true,
      homepage: 10,
      theme: 4,
      can_chat: false,
      meetings_enabled: false,
      allow_universal_search: false,
    }),
    [
      {
        theme: [
          theme({
            id: 4,
            primary_color: '#FF8A65',
            accent_color: '#80DEEA',
            background_color: '#1B1B24',
          }),
        ],
        limitations: [limitations({ chat: false })],
        module: [module({ type: 'html', name: 'Workshop' })],
        person: participants(20),
        htmlModule: [
          htmlModule({
            module: 10,
            html: `<h2>Today we fold a town</h2>
              <ol><li>Choose a street that you know well.</li><li>Draw it as it is, on the grey card.</li>
              <li>Draw it as it should be, on the white one.</li><li>Fold along the kerbs.</li></ol>
              <p>Scissors are in the blue box. Please count them at the end.</p>`,
          }),
        ],
      },
    ],
    { passcode: '1234' },
  );
}
