import { withTimeout } from 'es-toolkit';
import { inject, Injectable } from '@app/kit';
import { LastingRequest } from '@app/data/loading/lasting-request';
import { LATE } from '@app/data/loading/throttle';
import { People, type Person } from '@app/data/people/people.models';

/** What the attendee changes with a tap, each time as another list. */
export const OWN_LISTS = ['personal_agenda', 'read_alerts', 'archived_alerts'] as const;

/** Keeps the signed-in attendee's own record that of the event on show. */
@Injectable()
export class OwnPersonService {
  private request?: LastingRequest;
  /** What comes of the latest request that somebody waits for. */
  private reading?: PromiseLike<unknown>;
  private readonly $state = inject('$state');
  private readonly People = inject(People);
  private readonly token = inject('$txAuthToken');

  /** Nobody knows who is signed in, and no answer is on its way. */
  get hasFailed(): boolean {
    return this.request?.state === 'failed' && !this.token.getPerson();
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
    this.token.setPerson(person);
    return person;
  }

  /** For what needs the record before it has come, or after it failed. Fails where it hangs: somebody has tapped. */
  async ready(): Promise<Person | undefined> {
    const read = async () => (this.request?.state === 'loading' ? this.reading : this.follow());
    if (!this.token.getPerson()) await withTimeout(read, LATE);
    return this.token.getPerson();
  }

  /** After a change of event or user: whoever reads the person must not meet the former one. */
  async follow(): Promise<void> {
    const appUrl = this.getAppUrl();
    const username = this.getUsername();
    if (this.token.getPerson()?.app !== appUrl) {
      const kept = appUrl && this.token.getKeptPerson(appUrl);
      this.token.setPerson(kept ? new this.People(kept) : undefined);
    }
    this.request?.end();
    this.request = appUrl && username ? new LastingRequest(() => this.load(appUrl)) : undefined;
    await (this.reading = this.request?.send());
  }
}
