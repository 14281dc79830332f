import { vi } from 'vitest';
import { person } from '@demo/records';
import { ModelInjectorService } from '@app/data/loading/model-injector.service';
import '@app/features/interaction/surveys/surveys-fetcher.service';
import '@app/features/interaction/surveys/surveys.models';
import '@app/features/interaction/surveys/surveys.routes';
import { inject } from '@app/kit';
import { eventLayer } from './event-layer';

export const ANSWERS = 'apps/demo/pollresponses/submit/';
/** The attendee's own answers, as far as the server has them. */
export const LIST = 'apps/demo/pollresponses/';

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
  const layer = eventLayer({
    answers,
    fakes: {
      $txActionsService: { onClickAction: spies.onClickAction },
      $txAnonToken: { getToken: () => 'visitor-1' },
      $txDialog: { $$show: spies.showDialog as never },
      $txFailures: { tell: spies.tell },
      $txToast: { success: spies.success },
    },
    frame: { getApp: () => ({ homepage: 1 }), goHome: spies.goHome },
    go: spies.go,
    me: () => (isVisitor ? undefined : person({ id: 5 })),
    params: { id: '32', ...params },
    place,
  });
  Object.assign(layer.get('$txNavigation'), { back: spies.back, forget: spies.forget });
  const push = (more: Record<string, object | object[]>) => {
    layer.run(() => inject(ModelInjectorService)).inject(more, 'demo');
    layer.check();
  };
  push(records);
  return { ...layer, answers, place, push, ...spies };
}
