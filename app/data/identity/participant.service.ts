import { derived, inject, Injectable } from '@app/kit';
import './anon-token.service';

/** Whoever asks, votes and answers: somebody who is signed in, or a visitor by the token of this browser. */
export interface Participant {
  /** Known once the profile is there. */
  readonly person: number | null;
  /** Only a visitor's records carry it. */
  readonly anonymousId: string | null;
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
