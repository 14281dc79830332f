/*
 * Tests the way from an action record to its effect, and from a poll answer to the actions it sets
 * off. The fakes for navigation, dialogs, agenda filters and window.open all write into one list,
 * went, so a test can compare both what happened and in which order. The second half loads actions
 * and observers through the faked network and then calls the trigger handler as an answered poll
 * would.
 */
import { firstValueFrom } from 'rxjs';
import { action, observer } from '@demo/records';
import { environment } from '@app/data/environment/config';
import { inject } from '@app/kit';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import './action-runner.service';
import type { ActionName, ObserverRecord } from './actions.models';
import { ActionsService } from './actions.service';
import { ObserversService } from './observers.service';
import { TriggerHandlerService } from './trigger-handler.service';

describe("an organiser's actions", () => {
  const agenda = { openFilter: (id: string) => void went.push(['filter', id]) };
  // Only document 5 has an address. Document 6 stands for one without, which must open nothing.
  const findUrl = (_app: string, id: string) =>
    Promise.resolve(id === '5' ? 'https://a.test/5' : undefined);
  let went: unknown[];

  function start(answers: Record<string, unknown> = {}) {
    globalThis.CONFIG = { ...environment, API_URL: 'https://api.test/' };
    // Records the address in the same list as the other effects, and keeps a real window from
    // opening.
    vi.spyOn(window, 'open').mockImplementation((url) => void went.push(url) as never);
    return olderLayer({
      fakes: {
        ...network(answers).fakes,
        $state: { go: (...target: unknown[]) => went.push(target), params: {} },
        $txAgendaService: agenda,
        $txDialog: { open: (_content: unknown, { label }: { label: string }) => went.push(label) },
        $txDocument: { findUrl },
        $txDownloadToken: { getToken: () => undefined },
        device: { isNative: () => false },
      } as never,
    });
  }

  // A new list for each test. The fakes look went up when they are called, so they write into the
  // new one.
  beforeEach(() => (went = []));

  // Each row holds the action, its value and the one effect expected. A row without a third entry
  // expects none, as for a name that the runner has no effect for.
  it.each<[ActionName, string, unknown?]>([
    ['OPEN_MODULE', '12', ['app.modules', { id: 12 }]],
    ['OPEN_AGENDA_FILTERS', '12', ['filter', '12']],
    ['OPEN_INFOBOOTH', '1', ['app.infobooth', { infoboothId: '1' }]],
    ['OPEN_COMPANY', '1', ['app.company', { companyId: '1' }]],
    ['OPEN_SESSION', '1', ['app.session', { sessionId: '1' }]],
    ['OPEN_MAP', '1', ['app.map', { mapId: '1' }]],
    ['OPEN_PROFILE', '1', ['app.person', { personId: '1' }]],
    ['OPEN_SURVEY', '1', ['app.module-survey-poll', { pollGroupId: '1' }]],
    ['OPEN_QANDA', '1', ['app.qanda', { qandaId: '1' }]],
    ['OPEN_LIVE_POLL', '1', ['app.live-polling', { livePollGroupId: '1' }]],
    ['OPEN_URL', 'https://b.test/', 'https://b.test/'],
    ['OPEN_DIALOG', 'Hello', 'Action Popup'],
    ['OPEN_DOCUMENT', '5', 'https://a.test/5'],
    ['OPEN_DOCUMENT', '6'],
    ['AWARD_POINTS', '10'],
  ])('%s %s', async (name, value, expected) => {
    start()
      .get('$txActionsService')
      .onClickAction([action({ action: name, value })]);
    // The runner does not hand back a promise. Its wait for findUrl() was queued before this one,
    // so the address has been opened by the time the test goes on.
    await Promise.resolve();
    expect(went).toEqual(expected ? [expected] : []);
  });

  // The two records differ in id but share the value 5, and it is the value that the runner
  // compares.
  it('open a document once that is tapped twice while it is on its way', async () => {
    const run = start().get('$txActionsService');
    for (const tap of [1, 2])
      run.onClickAction([action({ id: tap, action: 'OPEN_DOCUMENT', value: '5' })]);
    await Promise.resolve();
    expect(went).toEqual(['https://a.test/5']);
  });

  // COMPLETE_CHALLENGE has no effect of its own and must not stop the OPEN_MODULE that follows it.
  it('all run, in their order; no list is none', () => {
    const runner = start().get('$txActionsService');
    runner.onClickAction(undefined);
    runner.onClickAction([
      action({ action: 'OPEN_DIALOG' }),
      action({ action: 'COMPLETE_CHALLENGE' }),
      action({ action: 'OPEN_MODULE', value: '3' }),
    ]);
    expect(went).toEqual(['Action Popup', ['app.modules', { id: 3 }]]);
  });

  describe('wait for answers', () => {
    const answers: Record<string, unknown> = {
      'apps/demo/actions/': [
        action({ id: 1, value: '1' }),
        action({ id: 2, value: '2' }),
        action({ id: 3, value: '3' }),
      ],
      'apps/demo/observers/': [
        observer({ value: '7', actions: [2, 1] }),
        observer({ value: '7', actions: [2] }),
        observer({ value: '07', actions: [3] }),
        observer({ event_type: 'CHOICE_POLL_RESPONSE', value: 'Red', actions: [3] }),
      ],
      'apps/other/actions/': [],
    };

    // Builds the three services in one layer, so that they share the same TriggerLists, and loads
    // both lists for the event demo.
    async function listen() {
      const layer = start(answers);
      const [actions, observers, triggers] = layer.run(() => [
        inject(ActionsService),
        inject(ObserversService),
        inject(TriggerHandlerService),
      ]);
      // Both ask for the same event: a fetch for a different one would empty both lists.
      const fetched = [actions.fetchActions('demo'), observers.fetchObservers('demo')];
      layer.check();
      // Starts from an empty record, then reads the module id out of each navigation: a target of
      // ['app.modules', { id: 2 }] comes back as 2.
      const handle = (type: ObserverRecord['event_type'], value: string | number) => {
        went = [];
        triggers.handle(type, value);
        return went.map((target) => (target as [string, { id: number }])[1].id);
      };
      // Asked before anyone has read the answers, so both lists are still empty and nothing may
      // run.
      const early = handle('POLL_RESPONSE', 7);
      // Reading the streams is what stores the answers. Without this loop the handler would go on
      // finding empty lists.
      for (const list of fetched) await firstValueFrom<object>(list);
      return { actions, observers, handle, early, layer };
    }

    it('and run once each, for the very answer that their observers name', async () => {
      const { handle, early } = await listen();
      expect(early).toEqual([]);
      // 7 is compared as the text '7', which two observers name with [2, 1] and [2]. Action 2
      // still runs once, and the order is that of the actions. The observer of '07' does not
      // match, so action 3 stays out.
      expect(handle('POLL_RESPONSE', 7)).toEqual([1, 2]);
      expect(handle('CHOICE_POLL_RESPONSE', 'Red')).toEqual([3]);
      expect(handle('CHOICE_POLL_RESPONSE', 'red')).toEqual([]);
      // The value exists, but for another event type: both must match.
      expect(handle('POLL_RESPONSE', 'Red')).toEqual([]);
    });

    it('in their own event only, also while the next one has no answer', async () => {
      const { actions, observers, handle, layer } = await listen();
      const fails = async (request: Promise<unknown>) => {
        layer.check();
        await expect(request).rejects.toMatchObject({ status: 500 });
      };
      // Makes the next request for the same event fail. The actions stored before must survive
      // that.
      answers['apps/demo/actions/'] = Promise.reject(new Error('offline'));
      await fails(firstValueFrom(actions.fetchActions('demo')));
      expect(handle('POLL_RESPONSE', 7)).toEqual([1, 2]);
      // No answer is set up for the observers of this event, so the request fails. The change of
      // event has emptied both lists by then, and the old actions no longer run.
      await fails(firstValueFrom(observers.fetchObservers('other')));
      expect(handle('POLL_RESPONSE', 7)).toEqual([]);
    });
  });
});
