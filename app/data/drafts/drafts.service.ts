import { isEmptyObject, isEqual, pick, pickBy } from 'es-toolkit';
import { inject, Injectable, intoPage, outsidePage } from '@app/kit';
import '../identity/auth-token.service';

type Fields = Record<string, unknown>;

/** What the device has of a place. */
interface Kept {
  typed: Fields;
  /** What the server had in the same fields. */
  before: Fields;
  /** Nothing for what stays until it is saved. */
  until?: number;
}

export interface Rules<T extends object> {
  /** What can be typed into; the whole record without them. */
  fields?: readonly (keyof T & string)[];
  /** It is kept until it is saved, not for a day. */
  isLasting?: boolean;
  /**
   * Gives what stands in a field where both the attendee and another device have changed it. Without one, what was typed
   * takes the place of the other.
   */
  merge?: { [K in keyof T]?: (before: T[K], typed: T[K], latest: T[K]) => T[K] };
}

type Sender = (app: string, place: string) => Promise<unknown>;

interface Form {
  /** What a screen's fields write into. */
  readonly record: Fields;
  readonly rules: Rules<Fields>;
  /** The server's record that it stands on. */
  latest?: object;
  /** What the server has in the form's fields. */
  stored: Fields;
  /** What went out last: it may arrive though its answer does not. */
  sent?: Fields;
  /** The form's fields as the device was last told. */
  seen?: Fields;
}

/** Keys on the device: this, then the user, the event and the place. Visitors have no name. */
const TYPED = 'typed/';
const VISITOR = `${TYPED}/`;
const DAY = 86_400_000;

/**
 * What attendees have typed, what the server has in the same fields, and so what has changed. The device keeps that for a
 * day: it is there again after a reload, a way elsewhere, a failed save and a login that ended, for its user alone, until
 * they sign out. What stands in an open page stays for as long as the page.
 *
 * Screens ask on each digest: the user may have changed, and another page may have sent it.
 */
@Injectable()
export class DraftsService {
  private readonly storage = inject('$txTokenStorage');
  private readonly token = inject('$txAuthToken');
  private readonly forms = new Map<string, Form>();
  private readonly senders = new Map<string, Sender>();
  private user = VISITOR;

  constructor() {
    for (const key of this.storage.getKeys(TYPED)) this.read(key);
    // A digest follows each key that is pressed. Phones end a page without a further word to it.
    inject('$rootScope').$watch(() => {
      this.getUser();
      this.forms.forEach((form, key) => {
        if (!isEqual(fieldsOf(form.record, form.rules), form.seen)) this.write(form, key);
      });
    });
    const readAgain = intoPage((key: string) => {
      const { latest, rules } = this.forms.get(key) ?? {};
      this.forms.delete(key);
      // The other page may know a newer record than this one: that has been merged there.
      if (latest) this.open(key, latest, rules!).latest = latest;
    });
    outsidePage(() =>
      addEventListener('storage', ({ key }) => {
        if (key?.startsWith(TYPED)) readAgain(key);
      }),
    );
  }

  /** A new form. The device keeps the fields that `fresh` names; others, as a picture, end with the page. */
  draft<T extends object>(app: string, place: string, fresh: T): T {
    const key = this.keyOf(app, place);
    const form = this.forms.get(key) ?? this.open(key, fresh, { fields: Object.keys(fresh) });
    return form.record as T;
  }

  /** A form on the server's record: what was not typed follows each newer one that a caller gives. */
  edit<T extends object>(app: string, place: string, latest: T, rules: Rules<T>): T {
    const key = this.keyOf(app, place);
    const form = this.forms.get(key) ?? this.open(key, latest, rules as unknown as Form['rules']);
    if (form.latest !== latest) {
      follow(form, latest);
      this.write(form, key);
    }
    return form.record as T;
  }

  /** What stands at a place and the server does not have. */
  changes<T extends object>(app: string, place: string): Partial<T> {
    const key = this.keyOf(app, place);
    const form = this.forms.get(key);
    return (form ? changesOf(form) : this.read(key).typed) as Partial<T>;
  }

  /** These fields go out: a record that has them is none that another device has changed. */
  sending(app: string, place: string, fields: object): void {
    const form = this.forms.get(this.keyOf(app, place));
    if (form) form.sent = copyOf(fields, form.rules);
  }

  /** The server has what these fields say; what was typed since stays. */
  saved(app: string, place: string, fields: object): void {
    const key = this.keyOf(app, place);
    const form = this.forms.get(key);
    if (form) {
      Object.assign(form.stored, copyOf(fields, form.rules));
      form.sent = undefined;
      this.write(form, key);
    } else if (isEqual(this.read(key).typed, fields)) {
      this.storage.clear(key);
    }
  }

  /** Names who sends what lasts, where nobody is at it any more: for all places that begin so. */
  sendWith(start: string, send: Sender): void {
    this.senders.set(start, send);
  }

  /** Sends what was left and could not be saved, of one event or of all. Fails unless the server has all of it. */
  async sendLeft(event?: string): Promise<void> {
    const user = this.getUser();
    const keys = this.storage.getKeys(event ? `${user}${event}/` : user);
    const sending = keys.map(async (key) => {
      const [app = '', ...names] = key.slice(user.length).split('/');
      const place = names.join('/');
      for (const [start, send] of this.senders) if (place.startsWith(start)) await send(app, place);
    });
    await Promise.all(sending);
  }

  /** Nothing is left to keep. */
  drop(app: string, place: string): void {
    this.dropKey(this.keyOf(app, place));
  }

  /** For a sign-out. */
  forget(): void {
    const user = this.getUser();
    for (const key of [...this.storage.getKeys(user), ...this.forms.keys()]) {
      if (key.startsWith(user)) this.dropKey(key);
    }
  }

  private open(key: string, latest: object, rules: Form['rules']): Form {
    const { typed, before } = this.read(key);
    const copy = Object.create(Object.getPrototypeOf(latest)) as Fields;
    const record = Object.assign(copy, latest, copyOf(latest, rules), typed);
    const stored = { ...copyOf(latest, rules), ...before };
    const form: Form = { record, rules, stored, seen: copyOf(record, rules) };
    this.forms.set(key, form);
    return form;
  }

  /** A profile half changed last week would look like a saved one. */
  private read(key: string): Kept {
    const kept = this.storage.get<Partial<Kept>>(key);
    if (!kept?.typed) return { typed: {}, before: {} };
    if ((kept.until ?? Infinity) > Date.now()) return structuredClone(kept as Kept);
    this.storage.clear(key);
    return { typed: {}, before: {} };
  }

  private write(form: Form, key: string): void {
    const { record, rules, stored } = form;
    form.seen = copyOf(record, rules);
    const typed = changesOf(form);
    const before = pick(stored, Object.keys(typed));
    // Other pages hear of each write, and read it: the same once more would go to and fro between them.
    const kept = this.read(key);
    if (isEqual(typed, kept.typed) && isEqual(before, kept.before)) return;
    const until = rules.isLasting ? undefined : Date.now() + DAY;
    this.storage.put(key, isEmptyObject(typed) ? undefined : { typed, before, until });
  }

  private dropKey(key: string): void {
    this.forms.delete(key);
    this.storage.clear(key);
  }

  private keyOf(app: string, place: string): string {
    return `${this.getUser()}${app}/${place}`;
  }

  /** What a visitor has typed goes along when they sign in. */
  private getUser(): string {
    const user = `${TYPED}${encodeURIComponent(this.token.getUsername() ?? '')}/`;
    if (user === this.user) return user;
    this.user = user;
    for (const key of user === VISITOR ? [] : this.storage.getKeys(VISITOR)) {
      const own = user + key.slice(VISITOR.length);
      this.forms.delete(own);
      this.storage.put(own, this.storage.get(key));
      this.dropKey(key);
    }
    return user;
  }
}

/** What was typed stays; the rest is as in the newer record. */
function follow(form: Form, latest: object): void {
  const { record, rules, sent, stored } = form;
  const now = copyOf(latest, rules);
  const typed = changesOf(form);
  const own = { ...stored, ...sent };
  for (const [field, value] of Object.entries(typed)) {
    const known = [value, stored[field], own[field]];
    if (known.some((one) => isSame(one, now[field]))) continue;
    typed[field] = rules.merge?.[field]?.(stored[field], value, now[field]) ?? value;
  }
  for (const field of Object.keys(stored)) delete record[field];
  Object.assign(record, latest, structuredClone(now), typed);
  Object.assign(form, { latest, stored: now });
}

function changesOf({ record, rules, stored }: Form): Fields {
  return pickBy(copyOf(record, rules), (value, field) => !isSame(value, stored[field]));
}

/** A field that was emptied is as one that nobody has filled. */
function isSame(value: unknown, other: unknown): boolean {
  return isEqual(value ?? '', other ?? '');
}

function fieldsOf(record: object, { fields = Object.keys(record) }: Form['rules']): Fields {
  return pick(record as Fields, fields);
}

function copyOf(record: object, rules: Form['rules']): Fields {
  return structuredClone(fieldsOf(record, rules));
}
