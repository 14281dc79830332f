import { BehaviorSubject, firstValueFrom, type Observable } from 'rxjs';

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
    // It says itself that it has failed.
    await this.read(this.page + 1).catch(() => undefined);
  }

  /** Reads all pages so far again, behind what shows. Rows that change meanwhile are newer than the answer. */
  async again(): Promise<void> {
    const { ask, opened, page } = this;
    if (!ask || page < 0) return;
    const turn = ++this.reread;
    const before = new Set(this.rows);
    const pages = await Promise.all(
      Array.from({ length: page + 1 }, (_, index) => firstValueFrom(ask(index, PAGE_SIZE))),
    );
    if (opened !== this.opened || turn !== this.reread) return;
    const newer = this.rows.filter((row) => !before.has(row));
    this.rows$.next(this.merged(this.unique(pages.flatMap(({ results }) => results)), newer));
    if (page === this.page) this.more$.next(!!pages.at(-1)!.next);
  }

  /** Replaces rows by newer records of theirs; what is not listed goes to the end. */
  put(...rows: readonly T[]): void {
    this.rows$.next(this.merged(this.rows, rows));
  }

  private get rows(): readonly T[] {
    return this.rows$.value ?? [];
  }

  private async read(page: number): Promise<void> {
    const { opened } = this;
    this.page = page;
    this.hasFailed = false;
    this.loading$.next(true);
    try {
      const { next, results } = await firstValueFrom(this.ask!(page, PAGE_SIZE));
      if (opened !== this.opened) return;
      if (!next) this.more$.next(false);
      this.rows$.next(this.unique([...this.rows, ...results]));
    } catch (error) {
      if (opened !== this.opened) return;
      this.page--;
      this.hasFailed = true;
      throw error;
    } finally {
      if (opened === this.opened) this.loading$.next(false);
    }
  }

  private merged(rows: readonly T[], newer: readonly T[]): T[] {
    const changed = new Map(newer.map((row) => [this.key(row), row]));
    return this.unique([...rows.map((row) => changed.get(this.key(row)) ?? row), ...newer]);
  }

  private unique(rows: readonly T[]): T[] {
    const known = new Map<unknown, T>();
    for (const row of rows) if (!known.has(this.key(row))) known.set(this.key(row), row);
    return [...known.values()];
  }

  private key(row: T): unknown {
    return this.keyOf(row) ?? row;
  }
}
