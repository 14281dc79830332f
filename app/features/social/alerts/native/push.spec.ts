import { BehaviorSubject } from 'rxjs';
// The packed plugin itself: only the phone behind it is a fake.
import 'onesignal-cordova-plugin';
import '@app/data/cache/resource-caches';
import { App } from '@app/data/app/app.models';
import { DeviceService } from '@app/data/device/device.service';
import { environment } from '@app/data/environment/config';
import { angular, inject, onRun } from '@app/kit';
import { pushModule } from '@app/shared/push/push.module';
import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { app } from '@demo/records';
import { AppBadgeRun } from './app-badge';
import { PushSetupRun } from './push-setup';

const runs = angular.module('native-runs', []);
onRun(runs, AppBadgeRun);
onRun(runs, PushSetupRun);

type Answer = (value?: unknown) => void;

/** Starts the page on a phone whose build has this identifier; in a browser without one. */
function start(identifier?: string) {
  const calls: string[] = [];
  let id: string | null = null;
  const answers: Record<string, () => unknown> = {
    getPushSubscriptionId: () => id,
    requestPermission: () => true,
  };
  const exec = (success: Answer, _failure: Answer, _plugin: string, action: string, args = []) => {
    calls.push([action, ...args].join(' '));
    if (answers[action]) success(answers[action]());
  };
  const badge = {
    set: (count: number) => calls.push(`badge ${count}`),
    clear: () => calls.push('no badge'),
    hasPermission: (tell: Answer) => setTimeout(tell, 10, true),
    configure: (options: object) => calls.push(`badge ${JSON.stringify(options)}`),
  };
  if (identifier) {
    vi.stubGlobal('cordova', { exec, plugins: { notification: { badge } } });
    Object.assign(navigator, { appInfo: { identifier } });
  }
  vi.stubGlobal('CONFIG', {
    ...environment,
    CONTAINER_ONESIGNAL_ID: 'all',
    BELLWYN_ONESIGNAL_ID: 'partner',
  });
  const log: string[] = [];
  const note = (...words: unknown[]) => void log.push(words.join(' '));
  const count = new BehaviorSubject(3);
  const params: Record<string, string> = {};
  let headers: Record<string, string> | undefined;
  const layer = olderLayer({
    modules: [pushModule.name, runs.name],
    fakes: {
      $httpBackend: (_method: string, _url: string, _body: unknown, _done: unknown, sent: never) =>
        (headers = sent),
      $log: { info: note, error: note } as never,
      $txAlertService: { getBadge: () => count },
      $txOfflineCache: { getBlock: () => 'demo' },
      $txRealtime: { on: () => [] },
      $uiRouterGlobals: { params } as never,
      TarvixApi: apiAt('/api/'),
      device: new DeviceService(),
    },
  });
  const wait = (time: number) => vi.advanceTimersByTimeAsync(time);
  return {
    ...layer,
    calls,
    count,
    log,
    params,
    wait,
    register: (given: string) => (id = given),
    /** What the server is told with a request. */
    async told(url = '/api/apps/demo/') {
      layer.get('$http').get(url);
      layer.check();
      await wait(1);
      const { 'X-ONESIGNAL-USER-ID': user, 'X-TX-APP-ENTRY-POINT': entry } = headers!;
      return [user, entry];
    },
  };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  Object.assign(navigator, { appInfo: undefined });
});

describe('a phone', () => {
  it('registers once its event is known, and names itself to the server', async () => {
    const { calls, log, params, register, run, told, wait } = start('app.tarvix.demo');
    expect(log).toContain('Push notifications failed with message: No app URL!');
    params['appUrl'] = 'demo';
    await wait(5000);
    const { cache } = run(() => inject(App));
    cache.push(app());
    await wait(5000);
    expect(log.filter((line) => line.includes('failed')).map((line) => line.slice(40))).toEqual([
      'No app URL!',
      'App has not loaded yet.',
      'App as no os_app value.',
    ]);
    expect(await told()).toEqual([undefined, undefined]);
    cache.push(app({ os_app: 'one' }));
    await wait(5000);
    expect(calls).toEqual(expect.arrayContaining(['init one', 'requestPermission false']));
    expect(await told()).toEqual([undefined, 'demo']);
    register('phone-1');
    await wait(1000);
    expect(await told()).toEqual(['phone-1', 'demo']);
    expect(await told('/api/apps/demo/login/')).toEqual([undefined, undefined]);
    const asked = calls.length;
    await wait(20_000);
    expect(calls).toHaveLength(asked);
  });

  it.each([
    ['app.tarvix.container', 'container', 'init all'],
    ['app.tx.Container', 'container', 'init all'],
    ['app.bellwyn.container', 'bellwyn_container', 'init partner'],
    ['app.other.container', undefined, undefined],
  ])('with the build %s comes in through "%s"', async (identifier, entryPoint, call) => {
    const { calls, log, told } = start(identifier);
    expect(calls.find((one) => one.startsWith('init'))).toBe(call);
    expect(log).toContain('Push notifications set up.');
    expect((await told())[1]).toBe(entryPoint);
  });

  it('shows the unread alerts on its icon', async () => {
    const { calls, count, wait } = start('app.tarvix.container');
    await wait(10);
    count.next(0);
    expect(calls.filter((call) => call.includes('badge'))).toEqual([
      'badge {"autoClear":true}',
      'badge 3',
      'no badge',
    ]);
  });
});

it('a browser registers nothing and names nothing', async () => {
  const { log, told } = start();
  expect(log).toEqual([
    'Not native. Badges suppressed.',
    'Device is not native. Suppressing push notifications.',
  ]);
  expect(await told()).toEqual([undefined, undefined]);
});
