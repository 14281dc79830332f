import {
  catchError,
  distinctUntilChanged,
  EMPTY,
  filter,
  from,
  merge,
  skip,
  Subject,
  switchMap,
} from 'rxjs';
import { appOnShow } from '@app/data/app/app-on-show';
import { BrowserVisibilityService } from '@app/data/device/browser-visibility.service';
import { networkBack$ } from '@app/data/loading/lasting-request';
import { listOf } from '@app/data/requests/list-of';
import { inject, Injectable, lifetime } from '@app/kit';
import type { Session, SessionCapacity } from './sessions.models';

/** How many places sessions have left, as it was last told. Their records come without it, and all cards show it. */
@Injectable()
export class FreePlacesService {
  /** By event and session, for ids repeat between events. Another map after each change. */
  known: ReadonlyMap<string, number> = new Map();

  of({ app, id }: Pick<Session, 'app' | 'id'>): number | undefined {
    return this.known.get(`${app}/${id}`);
  }

  note(app: string, told: readonly SessionCapacity[]): void {
    const places = told.map(
      ({ id, remaining_places }) => [`${app}/${id}`, remaining_places] as const,
    );
    this.known = new Map([...this.known, ...places]);
  }
}

/**
 * For a screen of sessions: asks for the places they have left, and again when the screen is seen again. Others take some
 * meanwhile, of which no message tells. The cards stand without the answer.
 */
export function followFreePlaces(next: (told: readonly SessionCapacity[]) => void): void {
  const $http = inject('$http');
  const life = lifetime();
  const path = inject('TarvixApi').url('apps/:app/sessions/capacity/', { app: appOnShow() });
  const read = () => $http.get(path).then(({ data }) => listOf<SessionCapacity>(data));
  const shown$ = new Subject<void>();
  // A phone may tell twice, by its plugin and by its web view.
  const seenAgain$ = inject(BrowserVisibilityService).isVisible$.pipe(
    distinctUntilChanged(),
    skip(1),
    filter(Boolean),
  );
  const told$ = merge(shown$, seenAgain$, networkBack$).pipe(
    switchMap(() => from(read()).pipe(catchError(() => EMPTY))),
  );
  life.follow(told$, next);
  life.afterPicture(() => shown$.next());
}
