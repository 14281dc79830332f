import { Subject } from 'rxjs';
import { Pages, type Page } from './pages';

interface Row {
  id?: number;
  score?: number;
}

const rows = (...ids: number[]): Row[] => ids.map((id) => ({ id }));

describe('a list in pages', () => {
  /** The test answers what was asked for, one after the other. */
  function list() {
    const pages = new Pages<Row>(({ id }) => id);
    const asked: string[] = [];
    const waiting: Subject<Page<Row>>[] = [];
    const open = (name = '') => {
      pages.open((page, limit) => {
        asked.push(`${name}${page * limit}`);
        const answer = new Subject<Page<Row>>();
        waiting.push(answer);
        return answer;
      });
      const first = pages.first();
      first.catch(() => undefined);
      return first;
    };
    const settled = () => new Promise((resolve) => setTimeout(resolve));
    const answer = async (results: Row[], next: string | null = 'more') => {
      waiting.shift()!.next({ next, results });
      await settled();
    };
    const fail = async () => {
      waiting.shift()!.error(new Error('offline'));
      await settled();
    };
    const ids = () => pages.rows$.value?.map(({ id }) => id);
    return { answer, asked, fail, ids, open, pages, waiting };
  }

  it('grows page by page, one at a time, until there are no more', async () => {
    const { answer, asked, ids, open, pages } = list();
    expect([ids(), pages.more$.value, pages.loading$.value]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
    const opened = open();
    expect([ids(), pages.more$.value, pages.loading$.value]).toEqual([[], true, true]);
    pages.next();
    await answer(rows(1, 2));
    await opened;
    await pages.first();
    pages.next();
    pages.next();
    // A new row has moved the later ones on; what was told of meanwhile is newer than the answer.
    pages.put({ id: 1, score: 9 });
    await answer([{ id: 2, score: 5 }, { id: 1, score: 8 }, { id: 3 }], null);
    pages.next();
    expect(pages.rows$.value).toEqual([{ id: 1, score: 9 }, { id: 2, score: 5 }, { id: 3 }]);
    expect([ids(), pages.more$.value, pages.loading$.value]).toEqual([[1, 2, 3], false, false]);
    expect(asked).toEqual(['0', '50']);
  });

  it('asks again for a page that failed', async () => {
    const { answer, asked, fail, ids, open, pages } = list();
    const opened = open();
    await fail();
    await expect(opened).rejects.toThrow('offline');
    expect(pages.hasFailed).toBe(true);
    await pages.again();
    await answer(rows(1));
    pages.next();
    await fail();
    expect(pages.hasFailed).toBe(true);
    pages.next();
    expect(pages.hasFailed).toBe(false);
    await answer(rows(2), null);
    expect(ids()).toEqual([1, 2]);
    expect(asked).toEqual(['0', '0', '50', '50']);
  });

  it('takes a page that comes late, once, and asks for none when it is left', async () => {
    vi.useFakeTimers();
    onTestFinished(() => void vi.useRealTimers());
    const { answer, asked, fail, ids, open, pages } = list();
    void open();
    void fail();
    await vi.advanceTimersByTimeAsync(0);
    pages.next();
    await vi.advanceTimersByTimeAsync(10_100);
    expect(pages.hasFailed).toBe(true);
    pages.next();
    for (const id of [1, 2]) {
      void answer(rows(id));
      await vi.advanceTimersByTimeAsync(0);
    }
    expect([ids(), pages.hasFailed]).toEqual([[1], false]);
    pages.next();
    pages.end();
    await vi.advanceTimersByTimeAsync(3_600_000);
    expect(asked).toEqual(['0', '0', '0', '50']);
  });

  it('drops what comes for the list before', async () => {
    const { answer, asked, fail, ids, open, pages } = list();
    void open('a');
    void open('a');
    void open('b');
    await answer(rows(1), null);
    await fail();
    expect([ids(), pages.more$.value, pages.loading$.value, pages.hasFailed]).toEqual([
      [],
      true,
      true,
      false,
    ]);
    await answer(rows(2));
    expect(ids()).toEqual([2]);
    void pages.again();
    pages.clear();
    await answer(rows(3));
    expect([ids(), pages.loading$.value]).toEqual([[], true]);
    void open('c');
    expect(asked.at(-1)).toBe('c0');
    await fail();
    pages.clear();
    expect(pages.hasFailed).toBe(false);
  });

  it('knows whether there are more from the last page that has come', async () => {
    const { answer, open, pages, waiting } = list();
    void open();
    await answer(rows(1));
    void pages.again();
    pages.next();
    waiting.reverse();
    await answer(rows(2), null);
    await answer(rows(1));
    expect(pages.more$.value).toBe(false);
  });

  it('is read again behind what shows, and keeps what has changed meanwhile', async () => {
    const { answer, asked, ids, open, pages } = list();
    void open();
    await answer(rows(1, 2));
    pages.next();
    await answer([{ id: 3 }, {}, {}], null);
    void pages.again();
    void pages.again();
    pages.put({ id: 2, score: 9 });
    pages.put({ id: 7 });
    expect(ids()).toEqual([1, 2, 3, undefined, undefined, 7]);
    await answer(rows(8));
    await answer(rows(8));
    expect(ids()).not.toContain(8);
    await answer(rows(2, 4));
    await answer(rows(1), 'more');
    expect(pages.rows$.value).toEqual([{ id: 2, score: 9 }, { id: 4 }, { id: 1 }, { id: 7 }]);
    expect(pages.more$.value).toBe(true);
    expect(asked).toEqual(['0', '50', '0', '50', '0', '50']);
    void pages.again(true);
    await answer([{ id: 1, score: 5 }]);
    await answer(rows(9));
    expect(pages.rows$.value!.slice(1)).toEqual([
      { id: 4 },
      { id: 1, score: 5 },
      { id: 7 },
      { id: 9 },
    ]);
  });
});
