import { of, throwError, type Observable } from 'rxjs';
import { Pages, type Page } from '@app/data/loading/pages';
import { olderLayer } from '@app/testing/older-layer';
import './next-page.component';

/** Tells as a browser does: once when it starts to observe, then of changes. */
let isInView: boolean;
class Observer {
  constructor(private readonly tell: (entries: { isIntersecting: boolean }[]) => void) {}
  observe = () => this.tell([{ isIntersecting: isInView }]);
  disconnect = () => undefined;
}

describe('the end of a list in pages', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('IntersectionObserver', Observer);
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  function open(answer: (page: number) => Observable<Page<object>>) {
    const pages = new Pages<object>(() => undefined);
    const asked: number[] = [];
    const layer = olderLayer({ fakes: { $state: {} as never } });
    const { host } = layer.render('<tx-next-page of="pages"></tx-next-page>', {
      pages,
    });
    pages.open((page) => {
      asked.push(page);
      return answer(page);
    });
    pages.first().catch(() => undefined);
    const settle = async () => {
      await vi.advanceTimersByTimeAsync(2000);
      layer.check();
    };
    return { asked, host, pages, settle };
  }

  it('asks for one page after the other while it is in view', async () => {
    isInView = true;
    const { asked, host, settle } = open((page) => {
      isInView = page < 2;
      return of({ next: 'more', results: [{}] });
    });
    await settle();
    expect(asked).toEqual([0, 1, 2]);
    expect(host.querySelector('[role=status]')).not.toBeNull();
  });

  it('lets RETRY ask for a page that failed', async () => {
    isInView = true;
    let isOffline = true;
    const { asked, host, settle } = open((page) =>
      page && isOffline
        ? throwError(() => new Error())
        : of({ next: page ? null : 'more', results: [] }),
    );
    await settle();
    expect([asked, host.querySelector('[role=status]')]).toEqual([[0, 1], null]);
    isOffline = false;
    host.querySelector('button')!.click();
    await settle();
    expect([asked, host.textContent!.trim()]).toEqual([[0, 1, 1], '']);
  });
});
