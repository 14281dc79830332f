import type { PersonRecord } from '@app/data/people/people.models';
import type { Account, EventData } from './event-data';
import { accounts, seedEvents } from './events';
import { HOME } from './home';
import { Identity } from './identity';
import { LiveEvent } from './live-event';
import { Uploads } from './media/uploads';
import { person } from './records';
import { notFound } from './refusal';

type Publish = (channel: string, name: string, record: object) => void;

/** Everything that the demo knows at the moment. */
export class World {
  readonly identity: Identity;
  readonly uploads = new Uploads();
  private seeds = new Map<string, () => EventData>();
  private readonly events = new Map<string, LiveEvent>();

  constructor(
    private readonly publish: Publish,
    print: (text: string) => void,
  ) {
    this.identity = new Identity(print);
    this.reset();
  }

  /** Puts everything back as seeded, with its dates reckoned anew. */
  reset(): void {
    this.identity.reset(structuredClone(accounts));
    this.seeds = seedEvents(new Date(), HOME);
    this.events.clear();
  }

  add(data: EventData): LiveEvent {
    const name = data.app.url_name;
    const event = new LiveEvent(data, (message, record) => this.publish(name, message, record));
    this.events.set(name, event);
    return event;
  }

  has(name: string): boolean {
    return this.events.has(name) || this.seeds.has(name);
  }

  /** Events are made when they are first asked for: large ones take a moment. */
  event(name: string): LiveEvent {
    const event = this.events.get(name);
    if (event) return event;
    const seed = this.seeds.get(name);
    if (!seed) throw notFound();
    return this.add(seed());
  }

  /** The account's person in the event. Whoever comes for the first time takes part from then on. */
  personOf(account: Account, event: LiveEvent): PersonRecord {
    const find = (at: LiveEvent) => at.where('person', { user: account.username })[0];
    return find(event) ?? this.join(event, account, this.opened().map(find).find(Boolean));
  }

  join(event: LiveEvent, account: Account, known: Partial<PersonRecord> = {}): PersonRecord {
    const { first_name = account.username, last_name = '', picture = null } = known;
    const nothing = { job_title: '', company: '' };
    const self = { user: account.username, email: account.email, first_name, last_name, picture };
    return event.add('person', { ...person(), ...nothing, ...self });
  }

  /** Removes the account and its person in every event. */
  forget(account: Account): void {
    for (const event of this.opened()) {
      const people = event.where('person', { user: account.username });
      for (const each of people) event.remove('person', each);
    }
    this.identity.forget(account);
  }

  private opened(): LiveEvent[] {
    return [...this.events.values()];
  }
}
