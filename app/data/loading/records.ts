import { mapValues } from 'es-toolkit';
import { EMPTY, filter, from, merge, skip, switchMap, takeUntil } from 'rxjs';
import { inject, lifetime, type Token } from '@app/kit';
import { appOnShow } from '../app/app-on-show';
import { BrowserVisibilityService } from '../device/browser-visibility.service';
import type { Entity, ModelClass } from '../models/model';
import '../realtime/ably';
import { messagesMissed$ } from '../realtime/missed-messages';
import { LastingRequest } from './lasting-request';
import './resource.service';

export type ListState = LastingRequest['state'];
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
  const begin = () => ({
    single: record && new LastingRequest(() => record.ask(app).then(undefined, unlessMissing)),
    others: mapValues(lists, (ask) => new LastingRequest(() => ask(app))),
  });
  let asked = begin();
  const requests = () => [asked.single ?? [], Object.values<LastingRequest>(asked.others)].flat();
  const again = () => requests().forEach((request) => request.send());

  // What is here already shows first: a dozen requests would hold a slow phone up.
  if (record?.cached()) life.afterPicture(again);
  // Not at once: what the requests need may stand in later fields of the component.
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
  const end = () => requests().forEach((request) => request.end());
  life.onEnd(end);
  scope.$watch(
    () => token.getUsername(),
    (user, before) => {
      if (user === before) return;
      end();
      asked = begin();
      again();
    },
  );

  return {
    get record() {
      return record?.cached();
    },
    get state() {
      if (!record || record.cached()) return 'shown';
      const { state } = asked.single!;
      return state === 'loaded' ? 'missing' : state;
    },
    get lists() {
      return mapValues(asked.others, ({ state }) => state);
    },
    again,
  };
}

/** What is somebody else's is not there for this attendee. */
function unlessMissing(failure?: { status?: number }): void {
  if (failure?.status !== 404 && failure?.status !== 403) throw failure;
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
