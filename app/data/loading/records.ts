import { EMPTY, filter, from, fromEvent, merge, skip, switchMap, takeUntil } from 'rxjs';
import { inject, lifetime, type Token } from '@app/kit';
import { appOnShow } from '../app/app-on-show';
import { BrowserVisibilityService } from '../device/browser-visibility.service';
import type { Entity, ModelClass } from '../models/model';
import '../realtime/ably';
import { messagesMissed$ } from '../realtime/missed-messages';
import './resource.service';
import { LATE } from './throttle';

export type ListState = 'loading' | 'loaded' | 'failed';
export type RecordState = 'shown' | 'loading' | 'failed' | 'missing';

/** What a screen stands on: one record, and some lists beside it that load and fail on their own. */
export interface Records<T = unknown, K extends string = string> {
  /** Read from the cache on each digest. */
  readonly record?: T;
  /** "shown" as soon as there is a record, from wherever. */
  readonly state: RecordState;
  /** How each list was last asked for. What the cache holds of it shows all the while. */
  readonly lists: Readonly<Record<K, ListState>>;
  /** Asks for all of it again: what has failed at once, the rest when its last answer is old. */
  again(): void;
}

/** Asks the server for records of this event, and puts the answer into the caches. */
type Ask = (app: string) => PromiseLike<unknown>;

interface Sources<T, K extends string> {
  /** The record as the cache has it, and how to ask for it. A screen of lists only has none. */
  record?: { cached: () => T | undefined; ask: Ask };
  lists?: Record<K, Ask>;
}

/**
 * Keeps what a screen shows fresh while it is open: it asks when the screen opens, when the page comes back into
 * view, after messages were missed and when somebody else signs in. Call it in a field of a component:
 *
 *   readonly records = moduleRecords(QandaModule, { boards: (app) => this.fetcher.fetchBoards(app) });
 */
export function records<T, K extends string = never>({
  record,
  lists = {} as Record<K, Ask>,
}: Sources<T, K>): Records<T, K> {
  const app = appOnShow();
  const life = lifetime();
  const realtime = inject('$txAbly');
  const scope = inject('$scope');
  const token = inject('$txAuthToken');
  const single = record && new Question(() => record.ask(app), true);
  const others = Object.entries<Ask>(lists).map(
    ([name, ask]) => [name, new Question(() => ask(app))] as const,
  );
  const questions = [...(single ? [single] : []), ...others.map(([, question]) => question)];
  const again = () => questions.forEach((question) => question.ask());

  // What is here already shows first: a dozen requests would hold a slow phone up.
  if (record?.cached()) life.afterPicture(again);
  // Not at once: what the questions need may stand in later fields of the component.
  else scope.$evalAsync(again);
  const missed$ = messagesMissed$.pipe(filter((channel) => channel === app));
  // After a phone was locked, the event's channel is joined anew: what is read before has to be read again then.
  const seenAgain$ = inject(BrowserVisibilityService).isVisible$.pipe(
    skip(1),
    switchMap((isVisible) =>
      isVisible ? from(realtime.whenJoined(app)).pipe(takeUntil(missed$)) : EMPTY,
    ),
  );
  life.follow(merge(missed$, seenAgain$), again);
  life.onEnd(() => questions.forEach((question) => question.stop()));
  // A page that never got as far as to hear messages misses none.
  life.follow(fromEvent(window, 'online'), () =>
    questions.filter(({ state }) => state === 'failed').forEach((question) => question.ask()),
  );
  scope.$watch(
    () => token.getUsername(),
    (user, before) => {
      if (user === before) return;
      for (const question of questions) question.state = 'loading';
      again();
    },
  );

  return {
    get record() {
      return record?.cached();
    },
    get state() {
      if (!record || record.cached()) return 'shown';
      return single!.state === 'loaded' ? 'missing' : single!.state;
    },
    get lists() {
      return Object.fromEntries(others.map(([name, { state }]) => [name, state])) as Record<
        K,
        ListState
      >;
    },
    again,
  };
}

/** For a module's screen: its settings, and the lists it shows. */
export function moduleRecords<R extends object, M, K extends string = never>(
  type: Token<ModelClass<R, M>>,
  lists?: Record<K, Ask>,
): Records<Entity<R, M>, K> {
  const id = parseInt(inject('$uiRouterGlobals').params['id'] as string, 10);
  const { cache } = inject(type);
  const fetch = inject('$txResourceService').curryModuleResourceFetcher(inject(type));
  return records({
    record: { cached: () => cache.single(id), ask: (app) => fetch(app, id) },
    lists,
  });
}

/** For a screen of one record: a session, a person, a board. */
export function singleRecord<R extends object, M, K extends string = never>(
  type: Token<ModelClass<R, M>>,
  id: number | string,
  lists?: Record<K, Ask>,
): Records<Entity<R, M>, K> {
  const { cache } = inject(type);
  const fetch = inject('$txResourceService').currySingleResourceFetcher(inject(type));
  return records({
    record: { cached: () => cache.single(id), ask: (app) => fetch(app, id) },
    lists,
  });
}

/** One request that is sent again and again; its latest answer counts. One that hangs has failed until it answers. */
class Question {
  state: ListState = 'loading';
  private turn = 0;
  private late?: ReturnType<typeof setTimeout>;

  constructor(
    private readonly send: () => PromiseLike<unknown>,
    private readonly mayBeMissing = false,
  ) {}

  ask(): void {
    if (this.state === 'failed') this.state = 'loading';
    const turn = ++this.turn;
    // From the first time on: whoever waits does not care how often it was asked for since.
    if (this.state === 'loading') this.late ??= setTimeout(() => this.fail(), LATE);
    this.send().then(
      () => {
        this.stop();
        this.state = 'loaded';
      },
      (error: unknown) => {
        // What was read before serves on.
        if (turn !== this.turn || this.state === 'loaded') return;
        this.fail();
        const { status } = (error ?? {}) as { status?: number };
        // What is somebody else's is not there for this attendee.
        const isMissing = status === 404 || status === 403;
        if (isMissing && this.mayBeMissing) this.state = 'loaded';
      },
    );
  }

  stop(): void {
    clearTimeout(this.late);
    this.late = undefined;
  }

  private fail(): void {
    this.stop();
    this.state = 'failed';
  }
}
