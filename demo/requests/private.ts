import type { PersonRecord } from '@app/data/people/people.models';
import type { RecordKey, RecordTypes } from '../catalogue';
import type { LiveEvent } from '../live-event';
import { forbidden, unauthorized } from '../refusal';
import type { Ask } from '../rules';

type IsOf<R> = (record: R, me: PersonRecord, event: LiveEvent) => boolean;

/** Some records are seen only by those whom they concern. */
const owners: { [T in RecordKey]?: IsOf<RecordTypes[T]> } = {
  attempt: ({ person }, me) => person === me.id,
  completedChallenge: ({ id }, me, event) => event.data.game.completedBy.get(id) === me.id,
  pollResponse: ({ person }, me) => person === me.id,
  chat: ({ peers }, me) => peers.includes(me.id),
  chatMessage: ({ chat }, me, event) => event.get('chat', chat).peers.includes(me.id),
  meeting: ({ participants }, me) => participants.includes(me.id),
  meetingRevision: ({ participants }, me) => participants.includes(me.id),
  meetingPlace: () => true,
  note: ({ user }, me) => user === me.user,
};

/** Whether the record is the caller's to see. Nothing private is a visitor's. */
export function concerns<T extends RecordKey>(
  { event, me }: Ask,
  type: T,
  record: RecordTypes[T],
): boolean {
  const isOf = owners[type] as IsOf<RecordTypes[T]> | undefined;
  return !isOf || (!!me && isOf(record, me, event));
}

/** The record, unless it is somebody else's. */
export function own<T extends RecordKey>(
  ask: Ask,
  type: T,
  record: RecordTypes[T],
): RecordTypes[T] {
  if (concerns(ask, type, record)) return record;
  throw ask.me ? forbidden() : unauthorized();
}
