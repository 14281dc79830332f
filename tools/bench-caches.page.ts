/*
 * Fills one cache with 10,000 made-up people, then prints how long pushes, lookups, queries and a
 * round trip through offline storage take. The steps share that cache, so the push has to come
 * first. The results go to the console, which the script that opens the page prints.
 */
import 'zone.js';
import '@angular/compiler';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import type { PersonRecord } from '@app/data/people/people.models';
import { olderLayer } from '@app/testing/older-layer';
import { person } from '@demo/records/people';

const PEOPLE = 10_000;
const CALLS = 1_000_000;
const FILTERS = 1_000;

const layer = olderLayer({ fakes: { $txRealtime: { on: () => [] } } });
const caches = layer.get('ResourceCache');
const cache = caches.create((raw) => ({ ...raw }) as PersonRecord, { cacheName: 'people' });
const people = Array.from({ length: PEOPLE }, (_, id) =>
  person({ id, first_name: `Ann ${id}`, peoplegroups: [`group ${id % 10}`] }),
);
/**
 * True for ids that end in 3: 1,000 of the 10,000 people.
 */
const isInGroup = ({ peoplegroups }: PersonRecord) => peoplegroups.includes('group 3');

/** In microseconds a call. */
function time(calls: number, run: (call: number) => unknown): number {
  const start = performance.now();
  for (let call = 0; call < calls; call++) run(call);
  // The clock gives milliseconds for the whole loop: 50 ms for 1,000,000 calls make 0.05 µs each.
  return ((performance.now() - start) * 1000) / calls;
}

function report(name: string, microseconds: number, aim?: number): void {
  const columns = [name.padEnd(26), `${microseconds.toFixed(3)} µs`.padStart(16)];
  // A missed aim is only printed; it stops nothing.
  if (aim) columns.push(`  aim: ${aim}`, microseconds <= aim ? '' : '  MISSED');
  console.log(columns.join(''));
}

async function run(): Promise<void> {
  // The average of one first fill and nine pushes of the same people.
  report(
    `push ${PEOPLE} people`,
    time(10, () => cache.push(people)),
  );
  report(
    'single(id)',
    time(CALLS, (call) => cache.single(call % PEOPLE)),
    0.1,
  );
  report(
    'query()',
    time(CALLS, () => cache.query()),
    0.1,
  );
  report(
    'query({ app })',
    time(CALLS, () => cache.query({ app: 'demo' })),
    0.5,
  );
  // The same filter on a plain array, to compare with the cache's query below.
  report(
    'the filter alone',
    time(FILTERS, () => people.filter(isInGroup)),
  );
  report(
    'query(filter)',
    time(FILTERS, () => cache.query(isInGroup)),
  );
  const start = performance.now();
  await caches.saveOffline();
  const saved = performance.now();
  await caches.loadOffline();
  report('save the snapshot', (saved - start) * 1000);
  report('load the snapshot', (performance.now() - saved) * 1000);
}

// Set after a failure too, or the waiting script would hang until its timeout; the error still
// reaches it as a page error.
void run().finally(() => Object.assign(window, { isDone: true }));
