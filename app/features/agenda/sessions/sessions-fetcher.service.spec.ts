import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { session, track } from '@demo/records';
import './sessions-fetcher.service';
import { AgendaFilter, Session } from './sessions.models';

describe('reading an agenda again', () => {
  const answers: Record<string, unknown> = {};
  let block = 'demo';
  let layer: ReturnType<typeof eventLayer>;

  beforeEach(() => {
    layer = eventLayer({ answers, fakes: { $txOfflineCache: { getBlock: () => block } } });
  });

  it('keeps the sessions at hand when it fails', async () => {
    const { cache } = layer.run(() => inject(Session));
    cache.push(session());
    await expect(layer.get('$txAgendaService').fetchSessions('demo')).rejects.toMatchObject({
      status: 500,
    });
    expect(cache.query()).toHaveLength(1);
  });

  it('stores the answer in its own event, however late it comes', async () => {
    const { cache } = layer.run(() => inject(Session));
    cache.push([session({ id: 1 }), session({ id: 2 })]);
    answers['apps/demo/sessions/'] = [session({ id: 3 })];
    const answer = layer.get('$txAgendaService').fetchSessions('demo');
    block = 'other';
    await answer;
    expect(cache.query()).toEqual([]);
    block = 'demo';
    expect(cache.query().map(({ id }) => id)).toEqual([3]);
  });

  it('takes tracks from among the children of others', async () => {
    answers['apps/demo/agenda-tracks/'] = [
      track({ id: 1, child_tracks: [7, track({ id: 2, parent_track: 1 })] }),
    ];
    await layer.get('$txAgendaService').fetchTracks('demo');
    const tracks = layer.run(() => inject(AgendaFilter)).cache.query();
    expect(tracks.map(({ id }) => id)).toEqual([1, 2]);
  });
});
