import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import '../cache/offline-store';
import '../cache/resource-caches';
import '../requests/tarvix-api';
import { dates, type WithDates } from './dates';
import { createAllCaches, model, type ModelClass, type Pending } from './model';

interface TalkRecord {
  id: number;
  app: string;
  title: string;
  start: string;
}
type Talk = WithDates<TalkRecord, 'start'>;
interface TalkMethods {
  shout(): string;
}
interface TalkCalls {
  ofRoom(params: object): Pending<Talk[]>;
}

model<Talk, TalkMethods, TalkCalls>('Talk', {
  path: 'apps/:app/talks/:id/',
  cache: 'talk',
  parse: dates('start'),
  actions: { ofRoom: { method: 'GET', path: 'apps/:app/rooms/:room/?fields=id', isList: true } },
  methods: () => ({
    shout() {
      return this.title.toUpperCase();
    },
  }),
});
model('SlimTalk', { path: 'talks/slim/', refuse: { save: 'Not on slim talks' } });

describe('a model class', () => {
  const sent: { method: string; url: string; params?: object; data?: object }[] = [];
  let answer: unknown;

  function talks() {
    const layer = olderLayer({
      fakes: {
        $txRealtime: { on: () => [] },
        $http: ((config: (typeof sent)[0]) => {
          sent.push(JSON.parse(JSON.stringify(config)) as (typeof sent)[0]);
          return layer.get('$q').resolve({ data: answer });
        }) as never,
        TarvixApi: apiAt('https://api.test/'),
      },
    });
    const Talk = layer.get('$injector').get<ModelClass<Talk, TalkMethods> & TalkCalls>('Talk');
    return { Talk, layer };
  }

  beforeEach(() => (sent.length = 0));

  it('fills what it gave at once when the answer comes, plain or in results', async () => {
    const { Talk, layer } = talks();
    for (const wire of [
      [{ id: 1, title: 'a', start: '2027-01-01T09:00:00Z' }],
      { results: [{ id: 1, title: 'a' }] },
    ]) {
      answer = wire;
      const list = Talk.query({ app: 'demo', day: 2 });
      expect(list).toEqual([]);
      layer.check();
      await list.$promise;
      expect(list[0]!.shout()).toBe('A');
      expect(list[0]!.app).toBe('demo');
      expect(list[0]!.start).toBeInstanceOf(Date);
    }
    expect(sent[0]).toEqual({
      method: 'GET',
      url: 'https://api.test/apps/demo/talks/',
      params: { day: 2 },
    });
  });

  it('creates a record without an id, updates one with an id, and takes the answer over', () => {
    const { Talk, layer } = talks();
    const talk = new Talk({ app: 'demo', title: 'new' });
    answer = { id: 0, app: 'demo', title: 'stored' };
    void talk.$save();
    layer.check();
    void talk.$save();
    expect(talk.title).toBe('stored');
    expect(sent.map(({ method, url }) => [method, url])).toEqual([
      ['POST', 'https://api.test/apps/demo/talks/'],
      ['PATCH', 'https://api.test/apps/demo/talks/0/'],
    ]);
    expect(Object.keys(structuredClone({ ...talk }))).toEqual(['app', 'title', 'id', 'start']);
  });

  it('sends nothing when a value would change which path is called', async () => {
    const { Talk, layer } = talks();
    const failed = Talk.get({ app: 'demo', id: '..' }).$promise.catch(
      (error: Error) => error.message,
    );
    layer.check();
    expect(await failed).toContain('cannot be part of an API path');
    void Talk.ofRoom({ app: 'a/b?c', room: 1 });
    expect(sent.map(({ url }) => url)).toEqual([
      'https://api.test/apps/a%2Fb%3Fc/rooms/1/?fields=id',
    ]);
  });

  it('makes the cache of every declared class at once', () => {
    const { layer } = talks();
    layer.run(createAllCaches);
    expect(
      layer
        .get('ResourceCache')
        .getCaches()
        .map((cache) => cache.getName()),
    ).toContain('talk');
    const SlimTalk = layer.get('$injector').get<ModelClass<object>>('SlimTalk');
    expect(() => new SlimTalk().$save()).toThrow('Not on slim talks');
  });
});
