import { BehaviorSubject, firstValueFrom, type Observable } from 'rxjs';
import { LastingRequest } from './lasting-request';

/** One page, as the server answers. */
export interface Page<T> {
  /** The following page's address; null on the last one. */
  next: string | null;
  results: readonly T[];
}

type Ask<T> = (page: number, limit: number) => Observable<Page<T>>;

const PAGE_SIZE = 50;

/**
 * A list that the server hands out in pages:
 *
 *   readonly questions = new Pages<QuestionRecord>(({ id }) => id);
 *   this.questions.open((page, limit) => this.api.getQuestions(app, board, page, limit));
 *   await this.questions.first();
 *
 * `<tx-next-page of="$ctrl.questions">` below the rows asks for more of them in time. The list moves on while it is
 * read: a row that a later page repeats stands here once. A page that gets lost is asked for until `end()`.
 */
export class Pages<T extends object> {
  /** Undefined until it is first opened, like the two below. */
  readonly rows$ = new BehaviorSubject<readonly T[] | undefined>(undefined);
  readonly loading$ = new BehaviorSubject<boolean | undefined>(undefined);
  readonly more$ = new BehaviorSubject<boolean | undefined>(undefined);
  private ask?: Ask<T>;
  /** How many pages are here. */
  private read = 0;
  /** For the page that is to come. */
  private request?: LastingRequest;
  private opened = 0;
  private reread = 0;

  /** `keyOf` tells rows apart; one without a key is like no other. */
  constructor(private readonly keyOf: (row: T) => unknown) {}

  /** A page does not come; `next()` asks for it at once. */
  get hasFailed(): boolean {
    return this.request?.state === 'failed';
  }

  /** Begins anew. What is still to come for the list before is dropped. */
  open(ask: Ask<T>): void {
    this.clear();
    this.ask = ask;
  }

  /** Empty, and on its way: for whoever has to ask for something else before the first page. */
  clear(): void {
    this.end();
    this.opened++;
    this.read = 0;
    this.more$.next(true);
    this.rows$.next([]);
    this.loading$.next(true);
  }

  /** Asks for the first page, unless it is here. Fails when that gets lost, though it may still come. */
  async first(): Promise<void> {
    if (this.read === 0) await this.readNext();
  }

  /** Does nothing while a page is on its way, or when there are no more. */
  next(): void {
    if (this.hasFailed || (this.more$.value && !this.loading$.value)) void this.readNext();
  }

  /** Nobody waits for further pages. */
  end(): void {
    this.request?.end();
    this.request = undefined;
  }

  /**
   * Reads all pages so far again, behind what shows. Rows that are on none of them any more go, unless `keepsOthers`:
   * they may have come by messages, from pages that nobody has asked for yet.
   */
  async again(keepsOthers = false): Promise<void> {
    const { ask, opened, read } = this;
    if (!ask || read === 0) return this.next();
    const turn = ++this.reread;
    const before = this.rows;
    const pages = await Promise.all(
      Array.from({ length: read }, (_, index) => firstValueFrom(ask(index, PAGE_SIZE))),
    );
    if (opened !== this.opened || turn !== this.reread) return;
    const answer = pages.flatMap(({ results }) => results);
    const others = keepsOthers ? this.rows : [];
    this.rows$.next(this.merged(others, answer, this.changedSince(before)));
    if (read === this.read) this.more$.next(!!pages.at(-1)!.next);
  }

  /** Replaces the row of the same key by a newer one; what is not listed goes to the end. */
  put(row: T): void {
    const rows = [...this.rows];
    const key = this.key(row);
    const place = rows.findIndex((other) => this.key(other) === key);
    rows.splice(place < 0 ? rows.length : place, 1, row);
    this.rows$.next(rows);
  }

  private get rows(): readonly T[] {
    return this.rows$.value ?? [];
  }

  private readNext(): PromiseLike<unknown> {
    this.loading$.next(true);
    this.request ??= new LastingRequest(() => this.readPage());
    return this.request.send();
  }

  private async readPage(): Promise<void> {
    const { opened, read: page, rows } = this;
    const { next, results } = await firstValueFrom(this.ask!(page, PAGE_SIZE));
    // Where it was asked for several times, the first answer counts.
    if (opened !== this.opened || page !== this.read) return;
    const merged = this.merged(this.rows, results, this.changedSince(rows));
    this.read++;
    this.end();
    if (!next) this.more$.next(false);
    this.rows$.next(merged);
    this.loading$.next(false);
  }

  /** Rows that came, or changed, after a request was sent are newer than its answer. */
  private changedSince(before: readonly T[]): T[] {
    const known = new Set(before);
    return this.rows.filter((row) => !known.has(row));
  }

  /** Each row once: at its first place, as the last list has it. */
  private merged(...lists: (readonly T[])[]): T[] {
    return [...new Map(lists.flat().map((row) => [this.key(row), row])).values()];
  }

  private key(row: T): unknown {
    return this.keyOf(row) ?? row;
  }
}
