import { vi } from 'vitest';
import { person } from '@demo/records';
import '@app/data/cache/resource-caches';
import { ModelInjectorService } from '@app/data/loading/model-injector.service';
import '@app/data/loading/resource.service';
import '@app/features/interaction/surveys/surveys-fetcher.service';
import '@app/features/interaction/surveys/surveys.models';
import '@app/features/interaction/surveys/surveys.routes';
import { inject } from '@app/kit';
import '@app/shared/controls/search/search.component';
import { network } from './network';
import { olderLayer } from './older-layer';
import { shell } from './shell';

export const ANSWERS = 'apps/demo/pollresponses/submit/';

interface Setup {
  /** The records at hand, by the names that bundles give them. */
  records?: Record<string, object | object[]>;
  /** What the server answers, by path; nothing else comes. */
  answers?: Record<string, unknown>;
  isVisitor?: boolean;
  params?: Record<string, unknown>;
}

/** The surveys and live polls of one event, for a test. */
export function surveysLayer({ records = {}, answers = {}, isVisitor = false, params }: Setup) {
  const net = network(answers);
  const place: Record<string, unknown> = {};
  const spies = {
    back: vi.fn(),
    forget: vi.fn(),
    go: vi.fn(),
    goHome: vi.fn(),
    onClickAction: vi.fn(),
    showDialog: vi.fn(async () => undefined),
    success: vi.fn(),
    tell: vi.fn(),
  };
  shell({
    getUrlName: () => 'demo',
    getApp: () => ({ homepage: 1 }),
    goHome: spies.goHome,
  } as never);
  const layer = olderLayer({
    params: { id: '32', ...params },
    fakes: {
      ...net.fakes,
      $state: { go: spies.go } as never,
      $txActionsService: { onClickAction: spies.onClickAction },
      $txAnonToken: { getToken: () => 'visitor-1' },
      $txAuthToken: {
        getUsername: () => (isVisitor ? undefined : 'ann'),
        getPerson: () => (isVisitor ? undefined : person({ id: 5 })) as never,
        isAuthenticated: () => !isVisitor,
      },
      $txDialog: { $$show: spies.showDialog as never },
      $txDownloadToken: {},
      $txFailures: { tell: spies.tell },
      $txNavigation: {
        back: spies.back as never,
        forget: spies.forget,
        stamp: () => undefined as never,
        getData: ((key?: string) => (key ? place[key] : place)) as never,
        setData: ((key: string, value: unknown) => void (place[key] = value)) as never,
      },
      $txOfflineCache: { getBlock: () => 'demo' },
      $txRealtime: { on: () => [] },
      $txToast: { success: spies.success },
      device: { isNative: () => false, isIos: () => false },
    },
  });
  const push = (more: Record<string, object | object[]>) => {
    layer.run(() => inject(ModelInjectorService)).inject(more, 'demo');
    layer.check();
  };
  push(records);
  const settle = async () => {
    for (let turn = 0; turn < 2; turn++) {
      await new Promise((resolve) => setTimeout(resolve, 20));
      layer.check();
    }
  };
  return { ...layer, ...net, answers, place, push, settle, ...spies };
}
