import { derived, inject, Injectable } from '@app/kit';
import './anon-token.service';
import './auth-token.service';

/** Whoever asks, votes and answers: somebody who is signed in, or a visitor by the token of this browser. */
export interface Participant {
  /** Known once the profile is there. */
  readonly person: number | null;
  /** Only a visitor's records carry it. */
  readonly anonymousId: string | null;
}

/** Whoever holds the device, by all names that private records may give them. */
export interface Holder {
  /** Ids of people, user names and visitors' tokens. */
  readonly names: readonly unknown[];
  readonly isVisitor: boolean;
}

@Injectable()
export class ParticipantService {
  private readonly token = inject('$txAuthToken');
  private readonly visitor = inject('$txAnonToken');

  /** The same object until it is somebody else. */
  readonly current = derived(
    () => [
      this.token.getPerson()?.id,
      this.token.isAuthenticated() ? undefined : this.visitor.getToken(),
    ],
    (person, anonymousId): Participant => ({
      person: person ?? null,
      anonymousId: anonymousId ?? null,
    }),
  );

  /** Whoever holds the device in an event; nothing while it is not known who the signed-in user is there. */
  getHolder(app: string): Holder | undefined {
    const visitor = this.getVisitor();
    if (!this.token.isAuthenticated()) return visitor;
    const person = this.token.getKeptPerson(app);
    if (!person) return undefined;
    return { names: [...visitor.names, person.id, this.token.getUsername()], isVisitor: false };
  }

  /** Whoever holds it after a sign-out. */
  getVisitor(): Holder {
    return { names: [this.visitor.getToken()], isVisitor: true };
  }
}

/** Whether a record is theirs, by the person and the visitor's token that it names. */
export function isOwn(
  me: Participant,
  person: number | null | undefined,
  anonymousId: string | null | undefined,
): boolean {
  if (me.anonymousId) return me.anonymousId === anonymousId;
  return person != null && person === me.person;
}
