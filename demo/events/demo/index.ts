import type { EventData } from '../../event-data';
import { app, language, limitations, theme } from '../../records';
import { addressesOf } from '../addresses';
import { event } from '../assemble';
import { timesOf } from '../times';
import { companies } from './companies';
import { help } from './help';
import { home, modules } from './home';
import { customFields, people } from './people';
import { programme, remainingPlaces, workshops } from './programme';
import { documents, files, streams, venue } from './venue';

/** The event that shows all the page can do. */
export function demo(now: Date, address: string): EventData {
  const times = timesOf(now, 'Europe/London');
  const addresses = addressesOf(address);
  return event(
    app({ start: times.at(-1, '08:00'), end: times.at(1, '18:00') }),
    [
      { theme: [theme()], limitations: [limitations()], language: [language()] },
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
    ],
    {
      remainingPlaces: new Map(remainingPlaces),
      closedPeopleModules: [25],
      files: new Map(files),
    },
  );
}
