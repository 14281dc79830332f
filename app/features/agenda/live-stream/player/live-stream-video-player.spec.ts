/*
 * Checks the service that owns the one video, together with the StreamPlayer it creates, on an
 * element whose playback is imitated. A test starts a stream, then reports leaving through onLeave
 * and onGone or sends the element's picture-in-picture events, and looks at whether the player
 * still exists and whether the stream was reported as closed. The prompt, the router and the API
 * are shared mocks, cleared before each test. Promises get their turn through settled(); where
 * delays matter, fake timers take over.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { PolyfillService } from '@app/kit';
import { AnalyticsService } from '@app/shell/analytics/analytics.service';
import { stream } from '@demo/records';
import { LiveStreamApiService } from '../live-stream-api.service';
import type { LiveStream } from '../live-stream.models';
import { LiveStreamVideoPlayerService } from './live-stream-video-player.service';

const $state = { current: { name: 'app.modules.people' }, go: vi.fn() };
const ask = vi.fn();
const liveStreamClosed = vi.fn(() => of({}));
/**
 * Only session 11 has a stream here: leaving for it ends the video, while leaving for session 12
 * leads to the question.
 */
const older: Record<string, unknown> = {
  $state,
  $txDialog: { ask },
  AgendaRoutes: { SESSION: 'app.session' },
  LiveStreamRoutes: { liveStream: 'app.stream' },
  Session: { cache: { single: (id: number) => ({ live_stream: id === 11 ? 3 : null }) } },
  unlessEnglishFilter: (_: string, english = _) => english,
};

interface Given {
  /** The browser does not play it by itself. */
  paused?: boolean;
  /** What the browser has to say to a floating window. */
  float?: () => Promise<void>;
}

/** A video as browsers have them, which is the part that the tests' page lacks. */
function video({ paused = false, float }: Given = {}): HTMLVideoElement {
  const element = document.createElement('video');
  let isPaused = true;
  // An own property hides the one of the prototype, so that play() and pause() below decide what
  // the player reads.
  Object.defineProperty(element, 'paused', { get: () => isPaused });
  return Object.assign(element, {
    load: () => undefined,
    pause: () => void (isPaused = true),
    // Its body runs at once when called, so an active stream already counts as playing when
    // start() returns, and onLeave may follow directly. A refusal leaves `paused` true and keeps
    // the player from loading the stream.
    async play() {
      if (paused) throw new DOMException('', 'NotAllowedError');
      isPaused = false;
    },
    // The event follows only after consent. A refusal rejects before it, so the service does not
    // take the video for floating.
    requestPictureInPicture: async () => {
      await float?.();
      element.dispatchEvent(new Event('enterpictureinpicture'));
    },
  }) as never;
}

function players() {
  const service = TestBed.inject(LiveStreamVideoPlayerService);
  const play = (element: HTMLVideoElement, given?: Partial<LiveStream>) =>
    service.start(element, 'demo', stream(given), '/clip.m3u8', () => undefined);
  return { service, play };
}

/**
 * A timer fires after the promise callbacks that are due, so chains of settled promises have run
 * by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  vi.clearAllMocks();
  // Set anew each time, because one test turns it off and clearing the mocks does not restore it.
  Object.assign(document, { pictureInPictureEnabled: true });
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { emit: vi.fn() } },
      { provide: LiveStreamApiService, useValue: { liveStreamClosed } },
      { provide: PolyfillService, useValue: { get: (name: string) => older[name] } },
    ],
  });
});

it.each<[Partial<LiveStream>, Record<string, unknown>]>([
  [{ status: 'active' }, { autoplay: true, preload: true, liveui: true, src: '/clip.m3u8' }],
  [{ status: 'connected' }, { autoplay: false, preload: false, liveui: true, src: '' }],
  [
    { status: 'disconnected', complete: true },
    { autoplay: false, preload: false, liveui: false, src: '/clip.m3u8' },
  ],
])('a stream that is %j plays accordingly', (given, expected) => {
  const { play, service } = players();
  const element = video();
  // The spy has to be in place before the start, since the player's constructor already calls
  // play() when it preloads.
  const begin = vi.spyOn(element, 'play');
  play(element, given);
  expect(begin).toHaveBeenCalledTimes(expected['preload'] ? 1 : 0);
  const { sources, ...options } = service.getPlayerOptions(
    stream({ ...given, poster: '/a.png?d=9x9' }),
    '/clip.m3u8',
  );
  expect({ ...options, src: sources[0]!.src }).toMatchObject(expected);
  // The size in the address is replaced, not added to: 9x9 becomes 744x220.
  expect(options.poster).toBe('/a.png?d=744x220');
});

it('a stream that stands still is told of after ten seconds, and when it goes on', () => {
  vi.useFakeTimers();
  const element = video();
  const onLost = vi.fn();
  const { service } = players();
  service.start(element, 'demo', stream({ status: 'active' }), '/clip.m3u8', onLost);
  // Nothing is awaited in this test, so the player does not get as far as loading, which would
  // start a wait of its own. Only "waiting" starts one here, and the 20 seconds before it do not
  // count.
  element.dispatchEvent(new Event('playing'));
  vi.advanceTimersByTime(20_000);
  element.dispatchEvent(new Event('waiting'));
  vi.advanceTimersByTime(9000);
  expect(onLost).not.toHaveBeenCalled();
  // 9000 and 1000 ms make up the 10,000 ms after which the player calls a stream lost.
  vi.advanceTimersByTime(1000);
  element.dispatchEvent(new Event('playing'));
  // The first "playing" is missing here because only a change is told, and the stream was not lost
  // yet.
  expect(onLost.mock.calls).toEqual([[true], [false]]);
  vi.useRealTimers();
});

describe('who leaves a stream that plays', () => {
  const refuses = () => Promise.reject(new Error('refused'));

  it.each<[string, boolean | undefined, Given, 'floats' | 'ends']>([
    ['watches on when they like', true, {}, 'floats'],
    ['is done with "No"', false, {}, 'ends'],
    ['is done without an answer', undefined, {}, 'ends'],
    ['is done where the browser refuses a window', true, { float: refuses }, 'ends'],
  ])('%s', async (_what, answer, given, outcome) => {
    ask.mockReturnValue({ opened: Promise.resolve(), result: Promise.resolve(answer) });
    const { service, play } = players();
    const player = play(video(given));
    service.onLeave('app.session', { sessionId: '12' });
    // Has to come after onLeave, which marks the question as open: without that mark, a video that
    // does not float yet would be disposed of here, before the answer.
    service.onGone(player);
    await settled();
    expect(ask).toHaveBeenCalledOnce();
    expect([player.exists, service.promptActive]).toEqual([outcome === 'floats', false]);
    expect(liveStreamClosed.mock.calls).toEqual(outcome === 'floats' ? [] : [['demo', 7]]);
  });

  it.each<[string, boolean, string, Record<string, string>]>([
    ['the next page has a stream', true, 'app.stream', { streamId: '8' }],
    ['the next session has a stream', true, 'app.session', { sessionId: '11' }],
    ['the browser has no floating windows', false, 'app.map', {}],
  ])('is done without a question where %s', async (_what, hasWindows, state, params) => {
    Object.assign(document, { pictureInPictureEnabled: hasWindows });
    const { service, play } = players();
    const element = video();
    const player = play(element);
    service.onLeave(state, params);
    // The player is still waiting for its first play() when onLeave disposes of it. Only after
    // this pause would a player that loads regardless have set `src` again.
    await settled();
    expect(element.hasAttribute('src'), 'goes on unseen').toBe(false);
    expect([player.exists, ask.mock.calls]).toEqual([false, []]);
    expect(liveStreamClosed).toHaveBeenCalledExactlyOnceWith('demo', 7);
  });

  it('is not asked when the video is paused, or floats already', () => {
    const { service, play } = players();
    // The refused play() leaves the video paused, so onLeave returns early and onGone disposes of
    // it.
    const paused = play(video({ paused: true }));
    service.onLeave();
    service.onGone(paused);
    expect(paused.exists).toBe(false);

    const element = video();
    const floating = play(element);
    element.dispatchEvent(new Event('enterpictureinpicture'));
    // A floating video marks the question as asked without showing it, since the video goes on in
    // its window.
    service.onLeave();
    service.onGone(floating);
    expect(floating.exists).toBe(true);
    expect(ask).not.toHaveBeenCalled();
  });

  it.each<[string, Given, number]>([
    ['floats again', {}, 0],
    ['asks where it gets no other window', { float: refuses }, 1],
  ])('%s when the browser closes the window with the page', async (_what, given, questions) => {
    // The answer never comes, so the second row sees the player kept while the question is open.
    ask.mockReturnValue({ opened: Promise.resolve(), result: new Promise(() => undefined) });
    const { service, play } = players();
    const element = video(given);
    const player = play(element);
    element.dispatchEvent(new Event('enterpictureinpicture'));
    service.onLeave();
    service.onGone(player);
    // Comes within 500 ms of onGone, so the service asks the browser for a window again instead of
    // treating this as the attendee's doing. The question follows only if that is refused.
    element.dispatchEvent(new Event('leavepictureinpicture'));
    await settled();
    expect([player.exists, service.pictureInPictureActive]).toEqual([true, questions === 0]);
    expect(ask).toHaveBeenCalledTimes(questions);
  });

  it('is done with the one that floats when another one plays, and says so once', () => {
    const { service, play } = players();
    const element = video();
    const first = play(element);
    element.dispatchEvent(new Event('enterpictureinpicture'));
    // Stops the floating video and reports it. The start below then finds a disposed player and
    // does not report it a second time.
    service.onOpen();
    play(video(), { id: 8 });
    expect(first.exists).toBe(false);
    expect(liveStreamClosed).toHaveBeenCalledExactlyOnceWith('demo', 7);
  });

  it('does not stop the next stream with a late "No"', async () => {
    let answer!: (value: boolean) => void;
    // The executor runs at once, so `answer` is set before anything can call it.
    const result = new Promise<boolean>((resolve) => (answer = resolve));
    ask.mockReturnValue({ opened: Promise.resolve(), result });
    const { service, play } = players();
    const first = play(video());
    service.onLeave();
    service.onOpen();
    // Another element ends the first video while the service still holds its id, hence the report
    // for 7. The late answer finds that player disposed and leaves the new one alone.
    const next = play(video(), { id: 8 });
    answer(false);
    await settled();
    expect([first.exists, next.exists]).toEqual([false, true]);
    expect(liveStreamClosed).toHaveBeenCalledExactlyOnceWith('demo', 7);
  });
});

describe('a video that leaves its floating window', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, string, Given, number | undefined, unknown[]]>([
    ['leads back to its page', 'app.map', {}, undefined, ['app.stream', { streamId: 7 }]],
    ['leads back to its session', 'app.map', {}, 11, ['app.session', { sessionId: 11 }]],
    ['ends when it was closed', 'app.map', { paused: true }, 11, []],
    ['ends where another one may play', 'app.session', {}, undefined, []],
  ])('%s', (_what, place, given, sessionId, target) => {
    const { service, play } = players();
    const element = video(given);
    // Decides where the video leads back to: with 11 to the session, without a session to the
    // stream's own page.
    service.onOpen(sessionId);
    const player = play(element);
    $state.current.name = place;
    element.dispatchEvent(new Event('enterpictureinpicture'));
    // onGone was not called, so no new window is requested; the service looks at the video 500 ms
    // later. The element was never put into the page, so it has no screen to go on in.
    element.dispatchEvent(new Event('leavepictureinpicture'));
    vi.advanceTimersByTime(500);
    expect(player.exists).toBe(false);
    // A video that leads back is disposed of too, but not reported as closed, because its page
    // takes over.
    expect(liveStreamClosed).toHaveBeenCalledTimes(target.length > 0 ? 0 : 1);
    expect($state.go.mock.calls).toMatchObject(target.length > 0 ? [target] : []);
  });

  it('goes on in the page that holds it', () => {
    const { play } = players();
    // Being part of the document is what counts: the service then leaves the player as it is and
    // goes nowhere.
    const element = document.body.appendChild(video());
    const player = play(element);
    element.dispatchEvent(new Event('leavepictureinpicture'));
    vi.advanceTimersByTime(500);
    expect([player.exists, $state.go.mock.calls.length]).toEqual([true, 0]);
    element.remove();
  });
});
