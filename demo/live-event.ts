import type { AppRecord } from '@app/data/app/app.models';
import type { PersonRecord } from '@app/data/people/people.models';
import { pick } from 'es-toolkit/object';
import { randomUUID } from 'node:crypto';
import { catalogue, type RecordKey, type RecordTypes } from './catalogue';
import type { EventData, OwnLists } from './event-data';
import { messageForm, whole } from './forms';
import { notFound } from './refusal';

export type Fields = Record<string, unknown>;
export type Change = 'create' | 'update' | 'delete';

/** A record that has no identity yet. */
export type New<R> = Omit<R, 'id' | 'uuid' | 'app'>;

/** Publishes one message on the event's channel. */
export type Tell = (name: string, record: object) => void;

/** Maps, pins and text locations share their ids: a session's `location` names any of them. */
const PLACES: RecordKey[] = ['map', 'pindrop', 'textLocation'];

const NOTHING_OWN: OwnLists = { personal_agenda: [], read_alerts: [], archived_alerts: [] };

/** One event as it stands now. Every change is published before the call returns. */
export class LiveEvent {
  private readonly lastIds = new Map<RecordKey, number>();

  constructor(
    readonly data: EventData,
    readonly tell: Tell,
  ) {}

  get app(): AppRecord {
    return this.data.app;
  }

  all<T extends RecordKey>(type: T): RecordTypes[T][] {
    return this.data.records[type];
  }

  /** The records with these values. Ids in paths are texts, so 5 equals "5". */
  where<T extends RecordKey>(type: T, values: Fields): RecordTypes[T][] {
    const wanted = Object.entries(values).map(([field, value]) => [field, String(value)]);
    return this.all(type).filter((record) =>
      wanted.every(([field, value]) => String((record as unknown as Fields)[field]) === value),
    );
  }

  find<T extends RecordKey>(type: T, id: unknown): RecordTypes[T] | undefined {
    return this.where(type, { [catalogue[type].id]: id })[0];
  }

  get<T extends RecordKey>(type: T, id: unknown): RecordTypes[T] {
    const record = this.find(type, id);
    if (!record) throw notFound();
    return record;
  }

  /** What only the person sees in the own profile. */
  own({ id }: PersonRecord): OwnLists {
    let own = this.data.ownLists.get(id);
    if (!own) this.data.ownLists.set(id, (own = { ...NOTHING_OWN }));
    return own;
  }

  add<T extends RecordKey>(type: T, fields: New<RecordTypes[T]>): RecordTypes[T] {
    const record = this.insert(type, fields);
    this.publish(type, 'create', record);
    return record;
  }

  /** Adds a record and tells nobody. */
  insert<T extends RecordKey>(
    type: T,
    fields: New<RecordTypes[T]>,
    id: unknown = this.newId(type),
  ): RecordTypes[T] {
    const named = this.named(type, { ...fields, [catalogue[type].id]: id });
    const record = named as unknown as RecordTypes[T];
    this.all(type).push(record);
    return record;
  }

  /** With the event's name, where records of this type carry it. */
  named(type: RecordKey, fields: Fields): Fields {
    return 'app' in whole(type) ? { ...fields, app: this.app.url_name } : fields;
  }

  change<T extends RecordKey>(
    type: T,
    record: RecordTypes[T],
    fields: Partial<RecordTypes[T]>,
  ): RecordTypes[T] {
    Object.assign(record, fields);
    // The event's own record may hold its theme and its home page whole.
    const copy = { theme: this.app.theme, module: this.app.homepage }[type as string];
    if (typeof copy === 'object' && copy.id === idOf(record)) Object.assign(copy, fields);
    this.publish(type, 'update', record);
    return record;
  }

  remove<T extends RecordKey>(type: T, record: RecordTypes[T]): void {
    const id = idOf(record);
    this.removeDependants(type, id);
    this.lastIds.set(type, Math.max(id, this.lastIds.get(type) ?? 0));
    const records = this.all(type);
    records.splice(records.indexOf(record), 1);
    this.publish(type, 'delete', record);
  }

  changeApp(fields: Partial<AppRecord>): AppRecord {
    Object.assign(this.app, fields);
    this.tell('app.update', this.app);
    return this.app;
  }

  publish<T extends RecordKey>(type: T, change: Change, record: RecordTypes[T]): void {
    const { realtime, id, updatesOnly } = catalogue[type];
    if (!realtime || (updatesOnly && change !== 'update')) return;
    const deleted = pick(record as unknown as Fields, [id, 'app']);
    this.tell(
      `${realtime}.${change}`,
      change === 'delete' ? deleted : messageForm(this, type, record),
    );
  }

  /** Nothing may be left that cannot be shown any more. */
  private removeDependants(type: RecordKey, id: number): void {
    if (type === 'person') {
      for (const post of this.where('post', { author: id })) this.remove('post', post);
      for (const comment of this.where('comment', { author: id })) this.remove('comment', comment);
    }
    if (type === 'post') {
      const { records } = this.data;
      records.comment = records.comment.filter((comment) => comment.feed_post !== id);
    }
  }

  private newId(type: RecordKey): number | string {
    if (catalogue[type].id === 'uuid') return randomUUID();
    const family = PLACES.includes(type) ? PLACES : [type];
    const taken = family.flatMap((each) => this.all(each).map((record) => idOf(record)));
    // An id is never given twice, also when its record is gone.
    const id = Math.max(0, ...taken, ...family.map((each) => this.lastIds.get(each) ?? 0)) + 1;
    this.lastIds.set(type, id);
    return id;
  }
}

const idOf = (record: object) => ('id' in record && typeof record.id === 'number' ? record.id : 0);
