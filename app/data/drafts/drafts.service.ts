import { isEqual, omit, omitBy, pick } from 'es-toolkit';
import { inject, Injectable, intoPage, outsidePage } from '@app/kit';
import '../identity/auth-token.service';

type Fields = Record<string, unknown>;

/** What the device has of a place. */
interface Kept {
  typed: Fields;
  /** What the server had in the same fields. */
  before?: Fields;
  /** Nothing for what stays until it is stored. */
  until?: number;
}

interface Rules {
  fields: readonly string[];
  /** It is kept until it is stored, not for a day. */
  isLasting?: boolean;
}

interface Writing {
  /** What a screen's fields write into. */
  readonly record: object;
  readonly rules: Rules;
  /** An empty form, or what the server has. */
  readonly stored: Fields;
  /** As the device was last told. */
  seen: Fields;
  until?: number;
}

/** Keys on the device: this, then the user, the event and the place. Visitors have no name. */
const TYPED = 'typed/';
const VISITOR = `${TYPED}/`;
const DAY = 86_400_000;

/**
 * What attendees have typed and the server does not have yet. The device keeps it for a day: it is there again after a
 * reload, a way elsewhere, a failed save and a login that ended, for its user alone, until they sign out.
 *
 * Screens ask on each digest: the user may have changed, and another page may have sent it.
 */
@Injectable()
export class DraftsService {
  private readonly storage = inject('$txTokenStorage');
  private readonly token = inject('$txAuthToken');
  private readonly writings = new Map<string, Writing>();
  private user = VISITOR;

  constructor() {
    for (const key of this.storage.getKeys(TYPED)) this.getTyped(key);
    // A digest follows each key that is pressed. Phones end a page without a further word to it.
    inject('$rootScope').$watch(() => {
      this.getUser();
      this.writings.forEach((writing, key) => this.keep(writing, key));
    });
    const follow = intoPage((key: string) => this.writings.delete(key));
    outsidePage(() =>
      addEventListener('storage', ({ key }) => {
        if (key?.startsWith(TYPED)) follow(key);
      }),
    );
  }

  /** A new form. The device keeps the fields that `fresh` names; others, as a picture, end with the page. */
  draft<T extends object>(app: string, place: string, fresh: T): T {
    const key = this.keyOf(app, place);
    const writing = this.writings.get(key);
    if (writing) return writing.record as T;
    return this.follow(key, structuredClone(fresh), { fields: Object.keys(fresh) }, fresh);
  }

  /** A form on a record, which a newer one may replace: gives it with what was typed. */
  edit<T extends object>(app: string, place: string, record: T, rules: Rules): T {
    const key = this.keyOf(app, place);
    const writing = this.writings.get(key);
    if (writing?.record === record) return record;
    if (writing) this.keep(writing, key);
    return this.follow(key, record, rules);
  }

  /** Nothing is left to keep. */
  drop(app: string, place: string): void {
    this.dropKey(this.keyOf(app, place));
  }

  /** The server has what these fields say; what was typed since stays. */
  saved(app: string, place: string, fields: object): void {
    const key = this.keyOf(app, place);
    const writing = this.writings.get(key);
    if (!writing) return;
    Object.assign(writing.stored, copyOf(fields, writing.rules));
    this.write(writing, key);
  }

  /** What the server had before something was typed, as far as it is known. */
  before(app: string, place: string): Fields {
    return this.writings.get(this.keyOf(app, place))?.stored ?? {};
  }

  /** Whether something stands there that the server does not have. */
  hasTyped(app: string, place: string): boolean {
    const writing = this.writings.get(this.keyOf(app, place));
    return !!writing && !isEqual(copyOf(writing.record, writing.rules), writing.stored);
  }

  /** For a sign-out. */
  forget(): void {
    const user = this.getUser();
    for (const key of [...this.storage.getKeys(user), ...this.writings.keys()]) {
      if (key.startsWith(user)) this.dropKey(key);
    }
  }

  private follow<T extends object>(key: string, record: T, rules: Rules, fresh?: object): T {
    const typed = this.getTyped(key);
    const { before } = this.storage.get<Partial<Kept>>(key) ?? {};
    // The device's copy of a record may hold what was typed: only `saved()` tells that the server has it.
    const known = fresh ?? { ...omit(record as Fields, Object.keys(typed)), ...before };
    const stored = copyOf(known, rules);
    Object.assign(record, structuredClone(typed));
    this.writings.set(key, { record, rules, stored, seen: copyOf(record, rules) });
    return record;
  }

  private getTyped(key: string): Fields {
    const { typed = {}, until } = this.storage.get<Partial<Kept>>(key) ?? {};
    if (!isOver(until)) return typed;
    this.storage.clear(key);
    return {};
  }

  private keep(writing: Writing, key: string): void {
    const { record, rules, seen, until } = writing;
    if (isOver(until)) this.dropKey(key);
    else if (!isEqual(pick(record as Fields, rules.fields), seen)) this.write(writing, key);
  }

  private write(writing: Writing, key: string): void {
    const { record, rules, stored } = writing;
    writing.seen = copyOf(record, rules);
    writing.until = rules.isLasting ? undefined : Date.now() + DAY;
    const typed = omitBy(writing.seen, (value, field) => isEqual(value, stored[field]));
    const fields = Object.keys(typed);
    const before = pick(stored, fields);
    this.storage.put(key, fields.length > 0 ? { typed, before, until: writing.until } : undefined);
  }

  private dropKey(key: string): void {
    this.writings.delete(key);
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
      this.writings.delete(own);
      this.storage.put(own, this.storage.get(key));
      this.dropKey(key);
    }
    return user;
  }
}

/** A profile half changed last week would look like a saved one. */
function isOver(until = Infinity): boolean {
  return until < Date.now();
}

function copyOf(record: object, { fields }: Rules): Fields {
  return structuredClone(pick(record as Fields, fields));
}
