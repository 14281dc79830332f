import type { Participant } from '@app/data/identity/participant.service';
import type { CompletedChallengeRecord } from './challenges.models';

/** The challenges that somebody has completed. Points that the organiser gave by hand belong to none. */
export function completedBy(
  { person, anonymousId }: Participant,
  records: readonly CompletedChallengeRecord[],
): ReadonlyMap<number, CompletedChallengeRecord> {
  const own = new Map<number, CompletedChallengeRecord>();
  // Visitors play only once they have signed in.
  if (anonymousId) return own;
  for (const record of records) {
    const isOwn = record.person === undefined || record.person === person;
    if (isOwn && record.challenge !== null) own.set(record.challenge, record);
  }
  return own;
}
