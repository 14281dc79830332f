/*
 * Puts the demo event together from the parts in the neighbouring files. One `times` and one
 * `addresses` are made from the arguments and handed to the parts that need them, so their dates
 * and links agree. The resulting partial records go to `event` along with the app record and
 * further state, such as Ann's own lists and the free places.
 */
import type { EventData } from '../../event-data';
import { app, language, limitations, module, theme } from '../../records';
import { addressesOf } from '../addresses';
import { event } from '../assemble';
import { timesOf } from '../times';
import { companies } from './companies';
import { feed } from './feed';
import { game, gameData } from './game';
import { help } from './help';
import { home, modules } from './home';
import { meetings, notes } from './meetings';
import { alerts, ARCHIVED_ALERT, chats, READ_ALERT } from './messages';
import { ANN, customFields, people } from './people';
import { EXHIBITION, KEYNOTE, programme, remainingPlaces, workshops } from './programme';
import { questions } from './questions';
import { livePoll, surveys } from './surveys';
import { documents, files, streams, venue } from './venue';

/** The event that shows all the page can do. */
export function demo(now: Date, address: string): EventData {
  const times = timesOf(now, 'Europe/London');
  const addresses = addressesOf(address);
  const languages = [
    language(),
    language({ id: 2, language_code: 'ar', title: 'العربية' }),
    language({ id: 3, language_code: 'de', title: 'Deutsch' }),
  ];
  // Used in two forms: the record list gets `font_style` as an array, the app gets a copy in which
  // that field is a JSON string. The spread leaves `look` itself unchanged.
  const look = theme({
    primary_color: '#1B5E20',
    accent_color: '#FFB300',
    font_style: [{ font_data: { url: '/files/nunito.woff2', font_family: 'Nunito' } }],
    icon_image: '/img/forum.png',
    banner_image: '/img/morrowfield.png',
  });
  // The parts stay separate in a list, for some share a key: `programme` and `workshops` both
  // bring `session`, and spreading them into one object would keep just the later one. The event
  // lasts from yesterday at 08:00 to tomorrow at 18:00, so the day of `now` lies in the middle.
  return event(
    app({
      name: 'Morrowfield City Forum',
      start: times.at(-1, '08:00'),
      end: times.at(1, '18:00'),
      languages,
      homepage: module(),
      theme: { ...look, font_style: JSON.stringify(look.font_style) },
      font_config: {
        font_family: 'Nunito',
        font_custom_files: [
          { font_file: '/files/nunito.woff2' },
          { font_file: '/files/nunito-bold.woff2' },
        ],
      },
    }),
    [
      { theme: [look], limitations: [limitations()], language: languages },
      modules(addresses),
      home(addresses),
      people(),
      customFields(),
      programme(times),
      workshops(times),
      venue(addresses),
      documents(times, addresses),
      streams(times),
      companies(),
      help(),
      questions(times),
      surveys(times),
      livePoll(),
      game(times),
      feed(times),
      alerts(times),
      chats(times),
      meetings(times),
      notes(times),
    ],
    {
      ownLists: new Map([
        [
          ANN,
          {
            personal_agenda: [KEYNOTE, 105, EXHIBITION[1]],
            read_alerts: [READ_ALERT],
            archived_alerts: [ARCHIVED_ALERT],
          },
        ],
      ]),
      game: gameData(times),
      remainingPlaces: new Map(remainingPlaces),
      closedPeopleModules: [25],
      files: new Map(files),
    },
  );
}
