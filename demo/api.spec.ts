import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { catalogue, type RecordKey } from './catalogue';
import { seedEvents } from './events';
import type { Fields } from './live-event';
import { demoClient } from './testing/client';

let demo: Awaited<ReturnType<typeof demoClient>>;
beforeAll(async () => {
  demo = await demoClient();
});
beforeEach(() => demo.call('POST /_dev/reset/'));
afterAll(() => demo.close());

const types = Object.keys(catalogue) as RecordKey[];
/** What a page reads of an event at once: one failed answer fails it all. */
const fullLoad = [
  ...types.filter((type) => !catalogue[type].settingsOf).map((type) => catalogue[type].path),
  ...['agenda', 'map', 'companies', 'portal', 'html', 'unheard-of'].map((t) => `module-types/${t}`),
  'personal-agenda',
  'unheard-of',
].map((path) => path.replace(':user', 'ann'));

describe.each([...seedEvents(new Date()).keys()])('event "%s"', (event) => {
  it('answers every list, to whoever may ask', async () => {
    const token = await demo.signIn('ann', event);
    const isOpen = (await demo.call(`GET apps/${event}/`)).body.privacy === 'public';
    const failed: string[] = [];
    for (const by of isOpen ? [undefined, token] : [token]) {
      for (const path of fullLoad.filter((each) => !each.includes(':'))) {
        const { status } = await demo.call(`GET apps/${event}/${path}/?user=ann`, undefined, by);
        if (status !== 200) failed.push(`${path}: ${status}`);
      }
    }
    expect(failed).toEqual([]);
  });

  it('fills its bundles under known keys with records that name no other event', async () => {
    const token = await demo.signIn('ann', event);
    const keys = types.map((type) => catalogue[type].bundle);
    for (const bundle of ['general', 'authorized']) {
      const { body } = await demo.call(`GET bootstrap/${event}/${bundle}/`, undefined, token);
      const { app, ...lists } = body as { app?: Fields } & Record<string, Fields[]>;
      if (bundle === 'general') expect(app?.url_name).toBe(event);
      for (const [key, records] of Object.entries(lists)) {
        expect(keys).toContain(key);
        expect(records.filter(({ app = event }) => app !== event)).toEqual([]);
      }
    }
  });
});

it('cuts lists down to what was asked for', async () => {
  const get = async (path: string) => (await demo.call(`GET apps/demo/${path}`)).body;
  const people = await get('peoples/?fields=id,first_name');
  expect(Object.keys(people[0])).toEqual(['id', 'first_name']);
  expect((await get('maps/')).length).toBeGreaterThan((await get('maps/?is_active=True')).length);
  const fields = await get('custom-fields/?field_type=companies&user=ann');
  expect(new Set(fields.map((field: Fields) => field.field_type))).toEqual(new Set(['companies']));
  expect((await get('choicepolls/7/')).poll).toBe(7);
});

it('pages through a live list', async () => {
  const path = 'apps/demo/qanda-questions/table/?qanda=12&ordering=-num_votes,-created';
  const first = (await demo.call(`GET ${path}&offset=0&limit=50`)).body;
  const votes = first.results.map((question: Fields) => question.num_votes);
  expect(votes).toEqual([...votes].sort((a, b) => b - a));
  const last = await (await fetch(first.next)).json();
  expect(last.next).toBeNull();
  expect(first.results.length + last.results.length).toBe(60);
});

it('keeps, changes and removes records, each told before the answer', async () => {
  const news = await demo.listen();
  const booth = { title: 'Late', module: 29, id: 7777, nonsense: 1 };
  const { body: added } = await demo.call('POST apps/demo/booths/', booth);
  expect(added).toMatchObject({ title: 'Late', app: 'demo' });
  expect(added.id).not.toBe(7777);
  expect(added).not.toHaveProperty('nonsense');
  expect(await news()).toEqual([{ name: 'infobooth.create', data: added }]);

  const path = `apps/demo/booths/${added.id}/`;
  const { body: changed } = await demo.call(`PATCH ${path}`, { id: 1, app: 'x', title: 'Later' });
  expect(changed).toEqual({ ...added, title: 'Later' });
  expect(await news()).toEqual([{ name: 'infobooth.update', data: changed }]);

  expect((await demo.call(`DELETE ${path}`)).status).toBe(204);
  expect(await news()).toEqual([{ name: 'infobooth.delete', data: { id: added.id, app: 'demo' } }]);
  expect((await demo.call(`GET ${path}`)).status).toBe(404);
});

it('never gives an id twice among places', async () => {
  const ids = new Set<number>();
  for (const path of ['maps', 'pindrops', 'text']) {
    const { body } = await demo.call(`POST apps/demo/${path}/`, { location_name: path });
    ids.add(body.id);
  }
  expect(ids.size).toBe(3);
});

it('lets a page of another origin in', async () => {
  const answer = await fetch(`${demo.url}/api/apps/demo/peoples/5/`, {
    method: 'OPTIONS',
    headers: { origin: 'http://localhost:4200', 'access-control-request-method': 'PATCH' },
  });
  expect(answer.status).toBe(204);
  expect(answer.headers.get('access-control-allow-origin')).toBe('http://localhost:4200');
  expect(answer.headers.get('access-control-allow-methods')).toContain('PATCH');
  expect(answer.headers.get('access-control-allow-headers')).toContain('authorization');
});
