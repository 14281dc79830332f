import type { Holder } from '../identity/participant.service';
import { keyIn, ResourceCache, type CacheOptions, type Surroundings } from './resource-cache';

/** Ids of people, user names and visitors' tokens. */
export type Names = readonly unknown[];

export interface PrivateOptions extends CacheOptions {
  /** Whom a record names as its own; nothing while that cannot be told. */
  owners(record: object, block: string): Names | undefined;
  /** Nothing while it is not known who the signed-in user is in that event. */
  getHolder(block: string): Holder | undefined;
}

/** How many messages wait until it is known whose they are: a hall that votes sends dozens a second. */
const LONGEST_QUEUE = 200;

/**
 * Holds the records of a private kind. An event's messages tell every page of everybody's records: only those of
 * whoever holds this device come in. What the attendee's own requests bring is always taken.
 */
export class PrivateCache<T extends object = object> extends ResourceCache<T> {
  /** What messages told of before it was known whose it is, in their order. */
  private readonly waiting = new Map<string, { record: object; block: string }>();

  constructor(
    toRecord: (raw: object) => T,
    private readonly rules: PrivateOptions,
    surroundings: Surroundings,
  ) {
    super(toRecord, rules, surroundings);
  }

  /** Whose a record is, for others that belong to it. */
  getOwners(id: unknown, block: string): Names | undefined {
    const record = this.getData(block)[id as string];
    return record && this.rules.owners(record, block);
  }

  override push(raw: object | readonly object[], block = this.current(), asked?: number): this {
    if (this.waiting.size > 0) {
      for (const record of [raw].flat()) this.waiting.delete(keyIn(block, this.getId(record)));
    }
    return super.push(raw, block, asked);
  }

  override remove(id: unknown, block = this.current()): this {
    this.waiting.delete(keyIn(block, id));
    return super.remove(id, block);
  }

  override withoutOthers<R extends object>(
    records: readonly R[],
    block: string,
    holder = this.rules.getHolder(block),
  ): readonly R[] {
    return records.filter((record) => mayStay(this.rules.owners(record, block), holder));
  }

  /** Looks again at the messages that wait. */
  takeWaiting(): void {
    for (const { record, block } of [...this.waiting.values()]) this.hear(record, block);
  }

  /** After it has become known who holds the device; `holder` for somebody else than before. */
  followHolder(holder?: Holder): void {
    this.takeWaiting();
    for (const block of this.getBlocks()) {
      // Lists that nobody has asked for are looked through when they are read: after a sign-out that is too late.
      const all = holder ? Object.values(this.getData(block)) : this.getRead(block);
      const own = this.withoutOthers(all, block, holder);
      if (own.length < all.length) this.clear(undefined, block).push(own, block);
    }
  }

  protected override fromDevice(records: readonly object[], block: string): readonly object[] {
    const holder = this.rules.getHolder(block);
    // All chats lie there, too: a message without one is somebody else's.
    return records.filter((record) => mayStay(this.rules.owners(record, block), holder, true));
  }

  protected override hear(record: object, block: string): void {
    const id = this.getId(record);
    const key = keyIn(block, id);
    const owners = this.rules.owners(record, block);
    const own = isOwn(owners, owners && this.rules.getHolder(block));
    this.waiting.delete(key);
    if (own) {
      this.push(record, block);
    } else if (own === undefined) {
      this.waiting.set(key, { record, block });
      const [earliest] = this.waiting.keys();
      if (this.waiting.size > LONGEST_QUEUE) this.waiting.delete(earliest!);
    } else if (this.getData(block)[id as string] && !this.withoutOthers([record], block).length) {
      // The record was the attendee's until now.
      this.remove(id, block);
    }
  }
}

/** Nothing while one of both is not known. */
function isOwn(owners?: Names, holder?: Holder): boolean | undefined {
  return owners && holder && owners.some((name) => name != null && holder.names.includes(name));
}

/** Whether a record that is here may stay. `isWhole`: so is all that it could belong to. */
function mayStay(owners?: Names, holder?: Holder, isWhole = false): boolean {
  if (!holder || isOwn(owners, holder)) return true;
  if (holder.isVisitor) return false;
  // What names nobody came with the attendee's own requests: it is not taken from messages.
  return owners ? owners.every((name) => name == null) : !isWhole;
}
