import { inject, Injectable } from '@app/kit';
import { LATE } from '@app/data/loading/throttle';
import { People, type Person } from '@app/data/people/people.models';

/** Keeps the signed-in attendee's own record that of the event on show. */
@Injectable()
export class OwnPersonService {
  /** The record was asked for and did not come. */
  hasFailed = false;
  /** The request for it that is under way. */
  private reading?: Promise<unknown>;
  private readonly $state = inject('$state');
  private readonly People = inject(People);
  private readonly token = inject('$txAuthToken');

  getAppUrl(): string | undefined {
    return this.$state.params['appUrl'] as string | undefined;
  }

  getUsername(): string | undefined {
    return this.token.getUsername();
  }

  /** Gives nothing when another event or another user has come in the meantime. */
  async load(appUrl: string): Promise<Person | undefined> {
    const username = this.getUsername();
    const person = await this.People.getProfile({ app: appUrl }).$promise;
    if (username !== this.getUsername() || appUrl !== this.getAppUrl()) return undefined;
    this.token.setPerson(person);
    return person;
  }

  /** For what needs the record before it has come, or after it failed. */
  async ready(): Promise<Person | undefined> {
    if (!this.token.getPerson()) await (this.reading ?? this.follow());
    return this.token.getPerson();
  }

  /** After a change of event or user: whoever reads the person must not meet the former one. */
  async follow(): Promise<void> {
    const appUrl = this.getAppUrl();
    const username = this.getUsername();
    const held = this.token.getPerson();
    if (held && (held.app !== appUrl || held.user !== username)) this.token.setPerson(undefined);
    this.reading = undefined;
    this.hasFailed = false;
    if (!appUrl || !username) return;
    const reading = this.load(appUrl);
    this.reading = reading;
    const end = () => {
      if (this.reading !== reading) return;
      this.reading = undefined;
      this.hasFailed = !this.token.getPerson();
    };
    // One that hangs keeps nobody from asking again.
    const late = setTimeout(end, LATE);
    await reading.finally(() => {
      clearTimeout(late);
      end();
    });
  }
}
