import { withTimeout } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { LATE } from '@app/data/loading/throttle';
import { People, type Person } from '@app/data/people/people.models';

/** What the attendee changes with a tap, each time as another list. */
export const OWN_LISTS = ['personal_agenda', 'read_alerts', 'archived_alerts'] as const;

/** Keeps the signed-in attendee's own record that of the event on show. */
@Injectable()
export class OwnPersonService {
  /** The record was asked for and did not come. The device may know it all the same. */
  private isLost = false;
  /** The request for it that is under way. */
  private reading?: Promise<unknown>;
  private readonly $state = inject('$state');
  private readonly People = inject(People);
  private readonly token = inject('$txAuthToken');

  /** Nobody knows who is signed in, and no answer is on its way. */
  get hasFailed(): boolean {
    return this.isLost && !this.token.getPerson();
  }

  getAppUrl(): string | undefined {
    return this.$state.params['appUrl'] as string | undefined;
  }

  getUsername(): string | undefined {
    return this.token.getUsername();
  }

  /** Gives nothing when another event or another user has come in the meantime. */
  async load(appUrl: string, ask = this.People.getProfile): Promise<Person | undefined> {
    const username = this.getUsername();
    const held = this.token.getPerson();
    const before = { ...held };
    const person = await ask({ app: appUrl }).$promise;
    if (username !== this.getUsername() || appUrl !== this.getAppUrl()) return undefined;
    // What was tapped meanwhile is newer than the answer.
    if (held && held === this.token.getPerson()) {
      for (const list of OWN_LISTS) if (held[list] !== before[list]) person[list] = held[list];
    }
    this.isLost = false;
    this.token.setPerson(person);
    return person;
  }

  /** For what needs the record before it has come, or after it failed. Fails where it hangs: somebody has tapped. */
  async ready(): Promise<Person | undefined> {
    if (!this.token.getPerson()) await withTimeout(async () => this.reading ?? this.follow(), LATE);
    return this.token.getPerson();
  }

  /** After a change of event or user: whoever reads the person must not meet the former one. */
  async follow(ask = this.People.getProfile): Promise<void> {
    const appUrl = this.getAppUrl();
    const username = this.getUsername();
    if (this.token.getPerson()?.app !== appUrl) {
      const kept = appUrl && this.token.getKeptPerson(appUrl);
      this.token.setPerson(kept ? new this.People(kept) : undefined);
    }
    this.reading = undefined;
    this.isLost = false;
    if (!appUrl || !username) return;
    const reading = this.load(appUrl, ask);
    this.reading = reading;
    const lose = () => {
      if (this.reading !== reading) return;
      this.reading = undefined;
      this.isLost = true;
    };
    // A request that hangs keeps nobody from asking again.
    const late = setTimeout(lose, LATE);
    try {
      await reading;
      if (this.reading === reading) this.reading = undefined;
    } catch (failure) {
      lose();
      throw failure;
    } finally {
      clearTimeout(late);
    }
  }

  /** Asks again for what was lost. Nobody has tapped for it: a failure is not told each time. */
  again(): void {
    if (this.isLost) this.follow(this.People.getProfileQuietly).catch(() => undefined);
  }
}
