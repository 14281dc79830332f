import { LastingRequest } from './lasting-request';

describe('a lasting request', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(Math, 'random').mockReturnValue(0.5);
  });
  afterEach(() => void vi.useRealTimers());

  const lost = (status = 500) => Promise.reject({ status });
  const hangs = () => new Promise(() => undefined);
  const comes = () => Promise.resolve();
  const after = (seconds: number) => new Promise((resolve) => setTimeout(resolve, seconds * 1000));
  const wait = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

  /** Each request gets the next answer, and all further ones the last. */
  function send(...answers: (() => Promise<unknown>)[]) {
    const ask = vi.fn(() => (answers.length > 1 ? answers.shift()! : answers[0]!)());
    const request = new LastingRequest(ask);
    void request.send();
    return { request, ask };
  }

  it.each([
    ['fails', () => lost(), 3],
    ['comes when the login cannot be renewed', () => lost(401), 3],
    // It may only be slow.
    ['takes too long', () => after(12).then(() => lost(-1)), 2],
  ])('whose answer %s is sent ever more seldom until it comes', async (_what, answer, early) => {
    const { request, ask } = send(answer);
    await wait(120);
    expect(ask).toHaveBeenCalledTimes(early);
    await wait(3600);
    expect(ask.mock.calls.length).toBeLessThan(9);
    expect(request.state).toBe('failed');
    ask.mockImplementation(comes);
    await wait(3600);
    expect(request.state).toBe('loaded');
    ask.mockClear();
    await wait(3600);
    expect(ask).not.toHaveBeenCalled();
    // The next outage is another one.
    ask.mockImplementation(() => lost());
    void request.send();
    await wait(15);
    expect(ask).toHaveBeenCalledTimes(2);
  });

  it('is sent again as soon as before, however often somebody has tried', async () => {
    const { request, ask } = send(() => lost());
    for (let tap = 0; tap < 5; tap++) {
      await wait(1);
      void request.send();
    }
    ask.mockClear();
    await wait(15);
    expect(ask).toHaveBeenCalledOnce();
  });

  it('has failed after 10 s, however often it was asked, and its answer serves all the same', async () => {
    const { request, ask } = send(hangs, () => after(12));
    await wait(6);
    void request.send();
    await wait(3.9);
    expect(request.state).toBe('loading');
    await wait(0.2);
    expect(request.state).toBe('failed');
    await wait(8);
    expect([request.state, ask.mock.calls.length]).toEqual(['loaded', 2]);
    await wait(3600);
    expect(ask).toHaveBeenCalledTimes(2);
  });

  it.each([
    ['comes', () => after(3), 'loaded'],
    ['fails', () => after(3).then(() => lost()), 'loading'],
  ])('goes on for the latest question, though an earlier one %s', async (_what, answer, state) => {
    const { request, ask } = send(answer, hangs, comes);
    await wait(2);
    void request.send();
    await wait(2);
    expect([request.state, ask.mock.calls.length]).toEqual([state, 2]);
    await wait(60);
    expect([request.state, ask.mock.calls.length]).toEqual(['loaded', 3]);
  });

  it('is sent again when the network is back, unless nobody waits any more', async () => {
    const { request, ask } = send(lost);
    await wait(90);
    ask.mockClear();
    window.dispatchEvent(new Event('online'));
    await wait(3);
    expect(ask).toHaveBeenCalledOnce();
    request.end();
    window.dispatchEvent(new Event('online'));
    await wait(3600);
    expect(ask).toHaveBeenCalledOnce();
  });

  it('asks for nothing more once it has ended, whoever sends it', async () => {
    const { request, ask } = send(() => after(2).then(() => lost()));
    request.end();
    await wait(3);
    await request.send();
    expect([ask.mock.calls.length, vi.getTimerCount()]).toEqual([1, 0]);
  });

  it('is not sent by a whole hall in one stroke', async () => {
    vi.mocked(Math.random).mockRestore();
    const times = new Set<number>();
    const ask = () => {
      times.add(Date.now());
      return lost();
    };
    for (let phone = 0; phone < 100; phone++) void new LastingRequest(ask).send();
    for (const event of ['late', 'online']) {
      times.clear();
      window.dispatchEvent(new Event(event));
      await wait(event === 'online' ? 3 : 15);
      expect(times.size, event).toBeGreaterThan(50);
    }
  });

  it('ends with a refusal, and what was loaded serves on', async () => {
    const { request, ask } = send(comes, () => lost(404));
    await wait(0);
    void request.send();
    await wait(3600);
    expect([request.state, ask.mock.calls.length]).toEqual(['loaded', 2]);
  });
});
