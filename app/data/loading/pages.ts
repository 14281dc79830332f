import { BehaviorSubject, firstValueFrom, timeout, type Observable } from 'rxjs';
import { LATE } from './throttle';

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
 *
 * `<tx-next-page of="$ctrl.questions">` below the rows asks for more of them in time. The list moves on while it is
 * read: a row that a later page repeats stands here once.
 */
export class Pages<T extends object> {
  /** Undefined until it is first opened, like the two below. */
  readonly rows$ = new BehaviorSubject<readonly T[] | undefined>(undefined);
  readonly loading$ = new BehaviorSubject<boolean | undefined>(undefined);
  readonly more$ = new BehaviorSubject<boolean | undefined>(undefined);
  /** The page that was last asked for did not come; `next()` asks for it again. */
  hasFailed = false;

  private ask?: Ask<T>;
  /** The last page that was asked for. */
  private page = -1;
  private opened = 0;
  private reread = 0;

  /** `keyOf` tells rows apart; one without a key is like no other. */
  constructor(private readonly keyOf: (row: T) => unknown) {}

  /** Begins anew. What is still to come for the list before is dropped. */
  open(ask: Ask<T>): Promise<void> {
    this.clear();
    this.ask = ask;
    return this.read(0);
  }

  /** Empty, and on its way: for whoever has to ask for something else before the first page. */
  clear(): void {
    this.opened++;
    this.page = -1;
    this.hasFailed = false;
    this.more$.next(true);
    this.rows$.next([]);
    this.loading$.next(true);
  }

  /** Does nothing while a page is on its way, or when there are no more. */
  async next(): Promise<void> {
    if (!this.more$.value || this.loading$.value) return;
    // A page that does not come is told of by `hasFailed`.
    await this.read(this.page + 1).catch(() => undefined);
  }

  /**
   * Reads all pages so far again, behind what shows. Rows that are on none of them any more go, unless `keepsOthers`:
   * they may have come by messages, from pages that nobody has asked for yet.
   */
  async again(keepsOthers = false): Promise<void> {
    const { ask, opened, page } = this;
    if (!ask || page < 0) return this.next();
    const turn = ++this.reread;
    const before = this.rows;
    const pages = await Promise.all(
      Array.from({ length: page + 1 }, (_, index) => firstValueFrom(ask(index, PAGE_SIZE))),
    );
    if (opened !== this.opened || turn !== this.reread) return;
    const answer = pages.flatMap(({ results }) => results);
    const others = keepsOthers ? this.rows : [];
    this.rows$.next(this.merged(others, answer, this.changedSince(before)));
    if (page === this.page) this.more$.next(!!pages.at(-1)!.next);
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

  private async read(page: number): Promise<void> {
    const { opened, rows } = this;
    this.page = page;
    this.hasFailed = false;
    this.loading$.next(true);
    try {
      const answer$ = this.ask!(page, PAGE_SIZE).pipe(timeout(LATE));
      const { next, results } = await firstValueFrom(answer$);
      if (opened !== this.opened) return;
      if (!next) this.more$.next(false);
      this.rows$.next(this.merged(this.rows, results, this.changedSince(rows)));
    } catch (error) {
      if (opened !== this.opened) return;
      this.page--;
      this.hasFailed = true;
      throw error;
    } finally {
      if (opened === this.opened) this.loading$.next(false);
    }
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
