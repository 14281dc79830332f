import { Injectable, inject } from '@angular/core';
import type { IPromise } from 'angular';
import { BehaviorSubject, combineLatest, map, type Observable } from 'rxjs';
import {
  inject as olderInject,
  Injectable as OlderInjectable,
  later,
  PolyfillService,
} from '@app/kit';
import { inTime } from '@app/data/loading/wait';
import { isSamePerson, People } from '@app/data/people/people.models';
import { isRefusal } from '@app/data/requests/send-once';
import { ContextService } from '@app/data/storage/context.service';
import { OwnPersonService } from '@app/features/account/profile';
import { Session, type SessionRecord } from './sessions.models';

const NONE: readonly number[] = [];

/** How long a star waits for the profile that may hold it all the same. */
const LONGEST = 5000;

/**
 * The sessions that the signed-in attendee follows: a list of ids on their own person record. The server
 * changes it with each follow and unfollow; here the same change is made to the record at hand.
 */
@Injectable({
  providedIn: 'root',
  useFactory: () => inject(PolyfillService).getByClass(PersonalAgendaService),
})
@OlderInjectable()
export class PersonalAgendaService {
  private readonly $q = olderInject('$q');
  private readonly People = olderInject(People);
  private readonly Session = olderInject(Session);
  private readonly context = later(ContextService);
  private readonly own = later(OwnPersonService);
  private readonly token = olderInject('$txAuthToken');
  private readonly ids = new BehaviorSubject(this.getIds());

  /** The followed ids: now and after each change, also when somebody signs in or out. */
  readonly ids$: Observable<readonly number[]> = this.ids;

  readonly personalAgendaSessions$: Observable<readonly Session[]> = combineLatest([
    this.ids,
    this.Session.cache.observer,
  ]).pipe(map(([ids]) => this.Session.cache.query(({ id }) => ids.includes(id))));

  constructor() {
    // The profile is loaded, edited and dropped in several places: its list is what counts.
    olderInject('$rootScope').$watchCollection(
      () => this.getIds(),
      (ids) => this.ids.next([...ids]),
    );
  }

  isInPersonalAgenda(sessionId: number): boolean {
    return this.getIds().includes(sessionId);
  }

  /**
   * Follows a session, or unfollows it; gives the session as it is then, with the places left. Whoever taps before
   * their profile has come wants to follow: a session that turns out to be followed stays so, and nothing is given.
   */
  togglePersonalAgenda(sessionId: number): IPromise<SessionRecord | undefined> {
    if (this.token.getPerson()) return this.toggle(sessionId);
    return this.$q
      .when(this.own().ready())
      .then(() => (this.isInPersonalAgenda(sessionId) ? undefined : this.toggle(sessionId)));
  }

  private toggle(sessionId: number): IPromise<SessionRecord | undefined> {
    const asked = this.token.getPerson();
    if (!asked) return this.$q.reject(new Error('No person has been loaded'));
    const isFollowed = this.isInPersonalAgenda(sessionId);
    const app = this.context().getKey('app')!;
    const answer = isFollowed
      ? this.Session.unsubscribe(app, sessionId)
      : this.Session.subscribe(app, sessionId);
    return answer.then(
      ({ data }) => {
        const person = this.token.getPerson();
        if (isSamePerson(person, asked)) {
          const ids = person.personal_agenda ?? NONE;
          person.personal_agenda = isFollowed
            ? ids.filter((id) => id !== sessionId)
            : [...ids, sessionId];
          this.token.setPerson(person);
        }
        return data;
      },
      async (failure: unknown) => {
        if (isRefusal(failure)) throw failure;
        // The answer alone may be lost: the profile tells, also where it comes too late for this.
        const read = this.own().load(app, this.People.getProfileQuietly);
        await inTime(read, LONGEST).catch(() => undefined);
        if (this.isInPersonalAgenda(sessionId) === isFollowed) throw failure;
        return undefined;
      },
    ) as IPromise<SessionRecord | undefined>;
  }

  /** The very same list until it changes. */
  getIds(): readonly number[] {
    return this.token.getPerson()?.personal_agenda ?? NONE;
  }
}
