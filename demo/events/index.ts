import type { EventData } from '../event-data';
import { demo } from './demo';
import { large } from './large';
import { lastYear } from './last-year';
import { members } from './members';
import { portal } from './portal';
import { workshop } from './workshop';

export { accounts } from './accounts';

/**
 * The events by URL name, with their dates reckoned from `now`. Each is made when its function is
 * called, anew with each call: "large" takes a moment. `home` is the demo's own address.
 */
export function seedEvents(
  now: Date,
  home = 'http://localhost:9000/',
): Map<string, () => EventData> {
  const events = { demo, members, workshop, portal, lastyear: lastYear, large };
  return new Map(Object.entries(events).map(([name, make]) => [name, () => make(now, home)]));
}
