import type { EventData } from '../event-data';
import { demo } from './demo';

export { accounts } from './accounts';

/**
 * The events by URL name, with their dates reckoned from `now`. Each is made when its function is
 * called, anew with each call: "large" takes a moment. `home` is the demo's own address.
 */
export function seedEvents(
  now: Date,
  home = 'http://localhost:9000/',
): Map<string, () => EventData> {
  const events = { demo };
  return new Map(Object.entries(events).map(([name, make]) => [name, () => make(now, home)]));
}
