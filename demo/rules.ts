import type { PersonRecord } from '@app/data/people/people.models';
import type { Account } from './event-data';
import type { Fields, LiveEvent } from './live-event';
import { Refusal, unauthorized } from './refusal';
import type { World } from './world';

/** What a request says, for rules that belong to no event. */
export interface Call {
  world: World;
  user: Account | undefined;
  params: Record<string, string>;
  query: Record<string, string | undefined>;
  body: Fields;
  /** Path and query. */
  url: string;
  /** The address that the page uses for this server, with a slash at its end. */
  home: string;
}

/** A request below one event. */
export interface Ask extends Call {
  event: LiveEvent;
  /** The signed-in person; undefined for visitors. */
  me: PersonRecord | undefined;
  /** The language that the page shows, such as "de". */
  language: string;
}

export type SignedIn<T> = T & { user: Account } & (T extends Ask ? { me: PersonRecord } : unknown);

/**
 * Requests and what answers them: "GET sessions/:id/" and a function. Its value is the answer; none
 * answers 204. A `Refusal` is thrown.
 */
export type Rules<T = Ask> = Record<string, (ask: T) => unknown>;

/** Only for who is signed in. */
export function signedIn<T extends Call = Ask>(rule: (ask: SignedIn<T>) => unknown) {
  return (ask: T): unknown => {
    if (!ask.user) throw unauthorized();
    return rule(ask as SignedIn<T>);
  };
}

/** An answer that is no plain JSON, or that comes with headers. */
export class Answer {
  constructor(
    readonly body: unknown,
    readonly headers: Record<string, string>,
  ) {}
}

/** The field's text; refuses a request that lacks it. */
export function text(body: Fields, field: string): string {
  const value = body[field];
  if (typeof value !== 'string' || !value.trim()) {
    throw new Refusal(400, { [field]: ['This field is required.'] });
  }
  return value;
}
