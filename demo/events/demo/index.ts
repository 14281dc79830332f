import type { EventData } from '../../event-data';
import { app, module, person, theme } from '../../records';
import { event } from '../assemble';
import { timesOf } from '../times';

export function demo(now: Date, _home: string): EventData {
  const { at } = timesOf(now, 'Europe/London');
  return event(app({ start: at(-1, '08:00'), end: at(1, '18:00') }), {
    theme: [theme()],
    module: [module()],
    person: [person(), person({ id: 9, user: 'ben', first_name: 'Ben' })],
  });
}
