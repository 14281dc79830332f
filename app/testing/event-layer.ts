import '@app/data/cache/resource-caches';
import '@app/data/loading/resource.service';
import type { PersonRecord } from '@app/data/people/people.models';
import { afterPicture } from '@app/kit';
import '@app/shared/dialogs/text-toast.service';
import '@app/shared/screen-parts';
import '@app/shell/errors/failures.service';
import { app } from '@demo/records';
import { network } from './network';
import { olderLayer } from './older-layer';
import { shell } from './shell';

type Setup = Parameters<typeof olderLayer>[0] & {
  /** What the server answers, by path. */
  answers?: Record<string, unknown>;
  /** What `<tx-app>` gives to the screens inside it. */
  frame?: Parameters<typeof shell>[0];
  /** Is told where screens lead. */
  go?: (...target: never[]) => unknown;
  /** Who is signed in. */
  me?: () => Partial<PersonRecord> | null | undefined;
  /** What screens leave for the way back. */
  place?: Record<string, unknown>;
};

/**
 * The event "demo" around a screen: a new spec of one starts with this and `import './screens'`. Without more, a
 * visitor is there and each request fails. `fakes` take the place of the usual ones, or of real services; where
 * dialogs are wanted, import the real `$txDialog` or name a fake.
 */
export function eventLayer(setup: Setup = {}) {
  const {
    answers = {},
    fakes,
    frame,
    go = () => undefined,
    me = () => undefined,
    params = {},
    place = {},
    ...rest
  } = setup;
  const event = app();
  const name = (params['appUrl'] as string | undefined) ?? event.url_name;
  shell({ getApp: () => event, getUrlName: () => name, ...frame });
  const { fakes: server, ...requests } = network(answers);
  const layer = olderLayer({
    ...rest,
    params,
    fakes: {
      ...server,
      // Of the newer layer, only the context is there: which event is on show.
      $$angularInjector: { get: () => ({ getKey: () => name }) },
      $state: { go, href: (state: string) => `/demo/${state}/0` } as never,
      $txAbly: { whenJoined: () => Promise.resolve() },
      $txAuthToken: {
        getPerson: () => me() as never,
        getUsername: () => me()?.user as string | undefined,
        isAuthenticated: () => !!me(),
        setPerson: () => undefined as never,
      },
      $txDownloadToken: {},
      $txNavigation: {
        back: () => undefined as never,
        canGoBack: () => false,
        forget: () => undefined,
        getCurrentState: () => undefined,
        getData: ((key?: string) => (key ? place[key] : place)) as never,
        setData: ((key: string, value: unknown) => void (place[key] = value)) as never,
        stamp: () => undefined as never,
      },
      $txOfflineCache: { getBlock: () => name },
      $txRealtime: { on: () => [] },
      device: { isIos: () => false, isNative: () => false },
      i18nService: { getLanguage: () => 'en' },
      ...fakes,
    },
  });
  return {
    ...layer,
    ...requests,
    /** Waits until answers have come and show. Some are asked for only once the screen is painted. */
    async settle() {
      await new Promise<void>((resolve) => afterPicture(resolve));
      await new Promise((resolve) => setTimeout(resolve, 20));
      layer.check();
    },
  };
}
