import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import './countdown-timer.component';

describe('the countdown', () => {
  const now = Date.parse('2027-01-01T00:00:00Z');
  const SECOND = 1000;
  const HOUR = 3600 * SECOND;

  beforeEach(() => vi.useFakeTimers({ now }));
  afterEach(() => vi.useRealTimers());

  it.each([
    [26 * HOUR + 184.2 * SECOND, ['1', '2', '3', '5']],
    [60 * SECOND, ['0', '0', '1', '0']],
    // Kept on purpose: the seconds are rounded up.
    [59.5 * SECOND, ['0', '0', '0', '60']],
    [0, []],
    [NaN, []],
  ])('shows %d ms as %j', (left, expected) => {
    shell({ getApp: () => ({ start: new Date(now + left) }) as never });
    const { host } = olderLayer().render(
      '<tx-app><tx-countdown-timer></tx-countdown-timer></tx-app>',
    );
    expect([...host.querySelectorAll('dd')].map(({ textContent }) => textContent)).toEqual(
      expected,
    );
  });

  it('ticks, and hides at the start', () => {
    shell({ getApp: () => ({ start: new Date(now + 2 * SECOND) }) as never });
    const layer = olderLayer();
    const { host } = layer.render('<tx-app><tx-countdown-timer></tx-countdown-timer></tx-app>');
    const shown = [1, 2].map(() => {
      vi.advanceTimersByTime(SECOND);
      layer.check();
      return host.querySelector('div:last-child > dd')?.textContent;
    });
    expect(shown).toEqual(['1', undefined]);
  });
});
