/*
 * Checks live streams around their player: how a change of status reaches the page on show, which
 * streams a module lists, and how a visitor is sent to sign in. The older services come from one
 * plain map behind PolyfillService, so tests steer the code through the shared $state and read the
 * outcome from shared mocks. The mocks are cleared before each test, while the values in $state
 * and in the navigation store stay from one test to the next.
 */
import { TestBed } from '@angular/core/testing';
import { BehaviorSubject } from 'rxjs';
import { PolyfillService } from '@app/kit';
import { ToastService } from '@app/shared/dialogs/toast.service';
import { AnalyticsService } from '@app/shell/analytics/analytics.service';
import { livestreamModule, stream } from '@demo/records';
import { LiveStreamAblyService } from './live-stream-ably.service';
import { LiveStreamApiService } from './live-stream-api.service';
import type { LiveStream } from './live-stream.models';
import { LiveStreamRoutes } from './live-stream.routes';
import { LiveStreamService } from './live-stream.service';
import { LiveStreamListPageComponent } from './list/live-stream-list-page.component';

const $state = { current: { name: '' }, params: {}, go: vi.fn(), reload: vi.fn() };
const ask = vi.fn();
const toasts = { success: vi.fn(), error: vi.fn() };
const typed: Record<string, unknown> = {};
const older: Record<string, unknown> = {
  $state,
  $txAuthToken: { isAuthenticated: () => false },
  $txDialog: { ask },
  $txNavigation: {
    getData: (key: string) => typed[key],
    setData: (key: string, value: unknown) => (typed[key] = value),
  },
  AgendaRoutes: { SESSION: 'app.session' },
  LiveStreamRoutes,
  LoginRoutes: { LOGIN: 'app.login' },
  // Falls back to the key where no English is handed over, so a bare key can turn up as the text.
  unlessEnglishFilter: (_: string, english = _) => english,
};

beforeEach(() => {
  vi.clearAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { emit: vi.fn() } },
      { provide: LiveStreamApiService, useValue: {} },
      { provide: PolyfillService, useValue: { get: (name: string) => older[name] } },
      { provide: ToastService, useValue: toasts },
    ],
  });
});

describe('a change of a stream', () => {
  const onPage = { name: 'app.stream', params: { streamId: '7' } };
  const onSession = { name: 'app.session', params: { sessionId: '11' } };
  const elsewhere = { name: 'app.stream', params: { streamId: '8' } };

  function change(place: typeof onPage | typeof onSession, given: Partial<LiveStream>) {
    Object.assign($state, { current: { name: place.name }, params: place.params });
    const current = new BehaviorSubject<LiveStream | undefined>(stream({ status: 'idle' }));
    // The session stands before the spread, so that a row can replace it with another one or with
    // null.
    const changed = stream({ agenda_session: { id: 11 }, ...given });
    TestBed.inject(LiveStreamAblyService).realTimeUpdate('livestream.update', changed, current);
    const told = [...toasts.success.mock.calls, ...toasts.error.mock.calls].flat();
    // Compared by identity: the update counts as shown only when this very object has replaced the
    // idle stream.
    return { told, isShown: current.value === changed };
  }

  it.each([
    ['connected', 'Live stream connected...', 0],
    ['active', 'LIVE_STREAM_ACTIVE_TOAST_MESSAGE', 1],
    ['disconnected', 'The live stream was disconnected', 0],
    ['idle', undefined, 0],
  ] as const)('to "%s" is told, and starts the video when it can', (status, text, reloads) => {
    expect(change(onPage, { status })).toEqual({ told: text ? [text] : [], isShown: true });
    // With 0 this is an empty list, with 1 it is [['app.stream']], so a needless reload fails as
    // well as a missing one.
    expect($state.reload.mock.calls).toEqual(Array(reloads).fill(['app.stream']));
  });

  it.each([
    [onSession, { agenda_session: { id: 11 } }, true],
    [onSession, { agenda_session: { id: 12 } }, false],
    [onSession, { agenda_session: null }, false],
    [elsewhere, {}, false],
  ])('concerns who is at %j when it is %j: %s', (place, given, expected) => {
    const { told, isShown } = change(place, { status: 'active', ...given });
    // Toast and new value go together: an update that concerns another page must bring neither.
    expect([told.length > 0, isShown]).toEqual([expected, expected]);
  });
});

describe('the streams of a module', () => {
  // Has to happen before the component is created. The short template does without child
  // components, yet still reads groups().
  beforeEach(() => {
    TestBed.overrideComponent(LiveStreamListPageComponent, {
      set: { imports: [], template: '{{ groups().length }}' },
    });
  });

  function list() {
    const page = TestBed.createComponent(LiveStreamListPageComponent);
    page.componentRef.setInput('app', { url_name: 'demo' });
    // The module names 99, which no stream has, and omits 5, which exists: neither may be listed.
    // Its 7 comes before 3, against the order of the streams themselves.
    page.componentRef.setInput('settings', livestreamModule({ streams: [7, 3, 99, 8, 9] }));
    page.componentRef.setInput('streams', [
      stream({ id: 3, title: 'Café' }),
      stream({ id: 5, title: 'Not in this module' }),
      stream({ id: 7, title: 'Main hall' }),
      stream({ id: 8, title: 'Cafeteria', status: 'idle' }),
      stream({ id: 9, title: 'Yard', status: 'disconnected' }),
    ]);
    page.detectChanges();
    const component = page.componentInstance as unknown as {
      groups(): { title: string; streams: LiveStream[] }[];
      search: { setValue(text: string): void };
      viewStream(stream: LiveStream): void;
    };
    const shown = () =>
      component.groups().map(({ title, streams }) => [title, ...streams.map(({ id }) => id)]);
    return { component, shown };
  }

  it('stand in its order, group by group, also while they are searched', () => {
    const { component, shown } = list();
    // Stream 9 is disconnected and stands with the idle ones; a group without streams keeps its
    // title.
    expect(shown()).toEqual([['active', 7, 3], ['connected'], ['idle', 8, 9]]);
    // Case and accents do not count: this finds "Café" (3) and "Cafeteria" (8).
    component.search.setValue('CAFE');
    const found = [['active', 3], ['connected'], ['idle', 8]];
    expect(shown()).toEqual(found);
    // On the way back from one of them.
    expect(list().shown()).toEqual(found);
    // The search outlives its component, as the second list has just shown, so it is emptied for
    // later tests.
    component.search.setValue('');
  });

  it('ask visitors to sign in, and bring them back', async () => {
    const prompt = { opened: Promise.resolve(), result: Promise.resolve(true) };
    ask.mockReturnValue(prompt);
    list().component.viewStream(stream({ id: 7 }));
    await vi.waitFor(() =>
      expect($state.go).toHaveBeenCalledExactlyOnceWith('app.login', {
        appUrl: 'demo',
        redirect: '/demo/stream/7',
      }),
    );
    // With a session given, the way back leads to that session, although stream 7 is named too.
    await TestBed.inject(LiveStreamService).showLoginPrompt(7, 'demo', 11);
    // Lets callbacks that already wait for the answer run before the last call is read.
    await prompt.result;
    expect($state.go.mock.lastCall![1]).toMatchObject({ redirect: '/demo/session/11' });
  });
});
