import { olderLayer } from '@app/testing/older-layer';
import './flexible-header.directive';
import './scroll-bottom.directive';
import './scroll-container.directive';

describe('a scrolling area', () => {
  let kept: Record<string, unknown>;
  /** An area 100 px high whose content can grow. */
  function area(attribute: string, contentHeight: number, values = {}) {
    const navigation = {
      getData: (key: string) => kept[key],
      setData: (key: string, value: unknown) => (kept[key] = value),
    };
    const { host } = olderLayer({
      fakes: { $txNavigation: navigation as never, device: { isIos: () => false } },
    }).render(`<div ${attribute}></div>`, values);
    let offset = 0;
    const size = { scrollHeight: contentHeight };
    Object.defineProperties(host, {
      clientHeight: { value: 100 },
      scrollHeight: { get: () => size.scrollHeight },
      scrollTop: {
        get: () => offset,
        set: (wanted: number) => {
          const reached = Math.max(0, Math.min(wanted, size.scrollHeight - 100));
          if (reached === offset) return;
          offset = reached;
          // As in a browser, the event comes after the move.
          setTimeout(() => host.dispatchEvent(new Event('scroll')));
        },
      },
    });
    const scrollTo = (place: number) => {
      host.scrollTop = place;
      vi.advanceTimersByTime(1);
    };
    return { host, size, scrollTo };
  }

  beforeEach(() => {
    kept = {};
    vi.useFakeTimers();
  });
  afterEach(() => vi.useRealTimers());

  it('returns to its place as soon as the content is long enough, and then follows the attendee', () => {
    kept = { scrollTop: 500 };
    const { host, size, scrollTo } = area('tx-scroll-container', 300);
    vi.advanceTimersByTime(200);
    expect(host.scrollTop).toBe(200);
    size.scrollHeight = 2000;
    vi.advanceTimersByTime(200);
    expect([host.scrollTop, kept['scrollTop']]).toEqual([500, 500]);
    scrollTo(640);
    vi.advanceTimersByTime(200);
    expect([host.scrollTop, kept['scrollTop']]).toEqual([640, 640]);
  });

  it('of a drawer leaves the place of the screen alone', () => {
    kept = { scrollTop: 500 };
    const { scrollTo } = area('tx-scroll-container="drawer"', 2000);
    vi.advanceTimersByTime(200);
    scrollTo(30);
    expect(kept['scrollTop']).toBe(500);
  });

  it('asks for more within 400 px of its end', () => {
    const more = vi.fn();
    const { scrollTo } = area('tx-on-scroll-bottom="more()"', 1000, { more });
    scrollTo(490);
    expect(more).not.toHaveBeenCalled();
    scrollTo(500);
    scrollTo(510);
    expect(more).toHaveBeenCalledTimes(2);
  });

  it('shrinks the header above 32 px and opens it below 16 px', () => {
    document.body.innerHTML = '<div flexible-header-target></div>';
    const { scrollTo } = area('flexible-header', 1000);
    const states = [20, 40, 20, 10].map((offset) => {
      scrollTo(offset);
      return document.querySelector('.flexible-header') !== null;
    });
    expect(states).toEqual([false, true, true, false]);
  });
});
