import { throttle } from './throttle';

describe('throttle', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('runs at the start of a window and, when it was asked again, at its end', () => {
    const runs: string[] = [];
    const start = Date.now();
    const run = throttle((name: string) => runs.push(`${name} ${Date.now() - start}`), 100);
    expect([run('a'), run('b'), run('c')]).toEqual([1, 1, 1]);
    vi.advanceTimersByTime(100);
    // The run at the end has opened a window of its own.
    vi.advanceTimersByTime(30);
    expect(run('d')).toBe(2);
    vi.advanceTimersByTime(300);
    run('e');
    vi.advanceTimersByTime(300);
    expect(runs).toEqual(['a 0', 'c 100', 'd 200', 'e 430']);
  });

  it.each([
    ['is put back while the page runs', -3_600_000, 100],
    ['goes on while the phone sleeps', 3_600_000, 0],
  ])('opens the next window in time where the clock %s', (_what, leap, running) => {
    const work = vi.fn();
    const run = throttle(work, 100);
    run();
    vi.setSystemTime(Date.now() + leap);
    vi.advanceTimersByTime(running);
    run();
    expect(work).toHaveBeenCalledTimes(2);
  });
});
