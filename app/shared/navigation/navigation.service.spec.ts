import { olderLayer } from '@app/testing/older-layer';
import './navigation.service';

describe('the navigation history', () => {
  function visit(name: string, params: object) {
    Object.assign(state, { current: { name }, params });
    return navigation.stamp();
  }
  const state = { go: vi.fn((name: string) => Promise.resolve({ name })) };
  let path = '';
  /** Tells of a new screen, and whether an address opened it. */
  let onStart: (transition: object) => void;
  let navigation: ReturnType<typeof start>;
  const start = () =>
    olderLayer({
      fakes: {
        $location: { path: () => path } as never,
        $state: state as never,
        $transitions: {
          onStart: (_all: object, hook: typeof onStart) => (onStart = hook),
          onSuccess: () => undefined,
        } as never,
      },
    }).get('$txNavigation');

  beforeEach(() => {
    state.go.mockClear();
    navigation = start();
  });

  it('notes a screen once, whether its optional parameters are unset or absent', () => {
    visit('app.map', { id: 1, pin: undefined, $internal: 1 });
    visit('app.map', { id: 1, onClose: null, $internal: 2 });
    expect(navigation.canGoBack()).toBe(false);
    visit('app.map', { id: 2 });
    expect(navigation.canGoBack()).toBe(true);
  });

  it('finds what an earlier screen kept when the attendee comes back', () => {
    visit('app.list', { day: 3 }).setData({ scrollTop: 120, date: 'Monday' });
    state.go.mockClear();
    visit('app.session', { id: 7 });
    expect(navigation.getData('scrollTop')).toBeUndefined();
    navigation.back();
    expect(state.go).toHaveBeenCalledWith('app.list', { day: 3 }, expect.anything());
    visit('app.list', { day: 3 });
    expect(navigation.getData()).toEqual({ scrollTop: 120, date: 'Monday' });
  });

  it.each([1, 2])('takes the browser’s own "back", pressed %i times, for a return', (steps) => {
    path = '/demo/list';
    visit('app.list', { filter: '' }).setData('date', 'Monday');
    for (const id of [7, 8].slice(0, steps)) {
      path = `/demo/session/${id}`;
      visit('app.session', { id });
    }
    onStart({ options: () => ({ source: 'url' }) });
    path = '/demo/list';
    visit('app.list', { filter: 'trams' });
    expect(navigation.getData('date')).toBe('Monday');
    expect(navigation.canGoBack()).toBe(false);
  });

  it('leads no second time to a screen that only leads on, as to the login', async () => {
    for (const name of ['app.list', 'app.notes', 'app.session']) visit(name, {});
    state.go.mockResolvedValueOnce({ name: 'app.login' });
    navigation.back();
    visit('app.login', {});
    await Promise.resolve();
    navigation.back();
    expect(state.go).toHaveBeenLastCalledWith('app.list', {}, expect.anything());
  });

  it('opens the event anew when nothing is left to go back to', () => {
    visit('app.session', { appUrl: 'demo', id: 7 });
    navigation.back().setData('scrollTop', 1);
    expect(state.go).toHaveBeenCalledWith('app', { appUrl: 'demo', id: 7 }, { reload: true });
    expect(navigation.getData()).toBeUndefined();
  });

  it.each([
    ['/demo/list', 1],
    ['/demo/home', 0],
  ])(
    'reopens a screen in place of the next one, and not twice in a row: %s',
    async (url, times) => {
      const entries = vi.fn(() => [{ url }, { url: '/demo/list' }]);
      const currentEntry = { index: 1, url: '/demo/list' };
      vi.stubGlobal('navigation', { currentEntry, entries });
      const back = vi.spyOn(window.history, 'go').mockReturnValue();
      visit('app.list', {});
      visit('app.session', { id: 7 });
      navigation.back({ location: 'replace' });
      await vi.waitFor(() => expect(entries).toHaveBeenCalled());
      expect(back).toHaveBeenCalledTimes(times);
      vi.unstubAllGlobals();
      back.mockRestore();
    },
  );

  it('knows a screen that would stand there twice where the browser tells nothing, as on iPhones', async () => {
    const back = vi.spyOn(window.history, 'go').mockReturnValue();
    visit('app.chat', { id: 40 });
    onStart({ options: () => ({ location: true }) });
    visit('app.login', {});
    navigation.back({ location: 'replace' });
    await vi.waitFor(() => expect(back).toHaveBeenCalledWith(-1));
    back.mockRestore();
  });
});
