import { Component, inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { model } from '../models/model';
import { messagesMissed$ } from '../realtime/missed-messages';
import { moduleRecords } from './records';
import { forgetAnswers } from './throttle';

interface Board {
  module: number;
  title: string;
}

const Boards = model<Board>('RecordsBoard', {
  path: 'apps/:app/modules/:module/board/',
  cache: 'recordsboard',
  id: 'module',
});

@Component({ selector: 'txBoards', template: '' })
export class BoardsComponent {
  readonly records = moduleRecords(Boards, { notes: (app) => this.$http.get(this.url(app)) });
  private readonly $http = inject('$http');
  private readonly url = (app: string) => `https://api.test/apps/${app}/notes/`;
}

const BOARD = 'apps/demo/modules/7/board/';
const NOTES = 'apps/demo/notes/';

describe('what a screen stands on', () => {
  function open(
    answers: Record<string, unknown>,
    cached?: Board,
    whenJoined = () => Promise.resolve(),
  ) {
    let user: string | undefined;
    const layer = eventLayer({
      answers,
      fakes: { $txAbly: { whenJoined } },
      me: () => (user ? { user } : undefined),
      params: { id: '7' },
    });
    if (cached) layer.run(() => inject(Boards)).cache.push(cached);
    const { element, scope } = layer.render('<tx-boards></tx-boards>');
    const { records } = element.controller('txBoards') as BoardsComponent;
    const signIn = (name: string) => {
      user = name;
      forgetAnswers();
      layer.check();
    };
    const states = () => [records.state, records.lists.notes];
    return { ...layer, answers, records, scope, signIn, states };
  }

  it.each([
    [{ module: 7 }, [], ['shown', 'loaded']],
    [500, [], ['failed', 'loaded']],
    [404, 404, ['missing', 'failed']],
  ])('loads and fails piece by piece: %j, %j', async (board, notes, expected) => {
    const { settle, states } = open({ [BOARD]: board, [NOTES]: notes });
    expect(states()).toEqual(['loading', 'loading']);
    await settle();
    expect(states()).toEqual(expected);
  });

  it('shows what is here first, also when nothing comes', async () => {
    const { records, sent, settle, states } = open({}, { module: 7, title: 'old' });
    expect([records.record?.title, records.state, sent]).toEqual(['old', 'shown', []]);
    await settle();
    expect(states()).toEqual(['shown', 'failed']);
  });

  it('asks at once for what has failed', async () => {
    const { answers, records, sent, settle, states } = open({ [NOTES]: [] });
    await settle();
    answers[BOARD] = { module: 7, title: 'new' };
    records.again();
    expect(states()).toEqual(['loading', 'loaded']);
    await settle();
    expect(records.record?.title).toBe('new');
    expect(sent.filter((path) => path === BOARD)).toHaveLength(2);
  });

  it('is asked for again when it may be old, while the screen is open', async () => {
    const all = open({ [BOARD]: { module: 7 }, [NOTES]: [] });
    const { records, scope, sent, settle, signIn } = all;
    await settle();
    const asked = async (path: string, cause: () => void) => {
      const before = sent.filter((other) => other === path).length;
      cause();
      await settle();
      return sent.filter((other) => other === path).length - before;
    };
    const missed = (channel: string) => () => {
      forgetAnswers();
      messagesMissed$.next(channel);
    };
    expect(await asked(BOARD, missed('other'))).toBe(0);
    expect(await asked(BOARD, missed('demo'))).toBe(1);
    expect(await asked(BOARD, () => signIn('ann'))).toBe(1);
    scope.$destroy();
    expect(await asked(NOTES, missed('demo'))).toBe(0);
    // What was tapped may be answered later.
    expect(await asked(NOTES, () => records.again())).toBe(0);
  });

  it('is waited for anew by whoever signs in', async () => {
    let answer!: (notes: unknown) => void;
    const former = new Promise((resolve) => (answer = resolve));
    const { answers, settle, signIn, states } = open({ [BOARD]: { module: 7 }, [NOTES]: former });
    await settle();
    answers[NOTES] = new Promise(() => undefined);
    signIn('ann');
    answer([]);
    await settle();
    expect(states()).toEqual(['shown', 'loading']);
  });

  it('is asked for again for nobody who has left', async () => {
    const { sent, settle, signIn } = open({ [BOARD]: { module: 7 } });
    await settle();
    signIn('ann');
    await settle();
    sent.length = 0;
    vi.spyOn(Math, 'random').mockReturnValue(0);
    window.dispatchEvent(new Event('online'));
    await settle();
    expect(sent).toEqual([NOTES]);
  });

  it('is asked for once when the page is seen again, also where messages were missed', async () => {
    let join!: () => void;
    const whenJoined = () => new Promise<void>((resolve) => (join = resolve));
    const { sent, settle } = open({ [BOARD]: { module: 7 }, [NOTES]: [] }, undefined, whenJoined);
    const asked = async (...events: (() => void)[]) => {
      await settle();
      sent.length = 0;
      for (const tell of events) tell();
      await settle();
      return sent;
    };
    const [hide, show] = ['pause', 'resume'].map(
      (name) => () => void document.dispatchEvent(new Event(name)),
    ) as [() => void, () => void];
    const missed = () => {
      forgetAnswers();
      messagesMissed$.next('demo');
    };
    expect(await asked(hide, show)).toEqual([]);
    // The settings are fresh; what has no window of its own is asked for each time.
    expect(await asked(() => join())).toEqual([NOTES]);
    expect(await asked(show, hide, () => join())).toEqual([]);
    expect(await asked(show, missed, () => join())).toEqual([BOARD, NOTES]);
  });
});
