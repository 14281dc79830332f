import { SETTINGS_FILE } from '@app/data/environment/constants';
import { deviceStorage } from '@app/data/storage/device-storage';
import { AppConfigService } from './app-config.service';

describe('settings that cannot be read', () => {
  const page = '<!doctype html><title>Welcome to our network</title>';
  const told = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  let answer: string;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('fetch', () => Promise.resolve(new Response(answer)));
    vi.stubGlobal('CONFIG', { API_URL: '/built/', ABLY_KEY: 'a.b:c' });
    localStorage.clear();
    told.mockClear();
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it.each([
    ['{ "API_URL": "/api/", }', 'Expected double-quoted property name'],
    [page, 'Unexpected token'],
    ['[]', 'It is no object'],
  ])('are named in the console, and after a while the built ones serve: %s', async (text, why) => {
    answer = text;
    const service = new AppConfigService();
    let isOpen = false;
    void service.loadAppConfig().then(() => (isOpen = true));
    await vi.advanceTimersByTimeAsync(9000);
    expect(isOpen).toBe(false);
    await vi.advanceTimersByTimeAsync(3000);
    expect(isOpen).toBe(true);
    expect(CONFIG.API_URL).toBe('/built/');
    // The test's own network makes the zone report each failure beside it.
    const lines = told.mock.calls.flat().filter((line) => typeof line === 'string');
    expect(lines).toEqual([expect.stringMatching(`${SETTINGS_FILE} holds no settings. ${why}`)]);
  });

  it.each([
    [page, 200],
    ['{}', 200],
    ['', 404],
  ])('are waited for where the built ones open no event: %s, %i', async (text, status) => {
    CONFIG.ABLY_KEY = '';
    answer = text;
    vi.stubGlobal('fetch', () =>
      Promise.resolve(new Response(answer, { status: answer === text ? status : 200 })),
    );
    const loaded = new AppConfigService().loadAppConfig();
    await vi.advanceTimersByTimeAsync(60_000);
    answer = '{ "API_URL": "/late/" }';
    await vi.advanceTimersByTimeAsync(1000);
    await loaded;
    expect(CONFIG.API_URL).toBe('/late/');
  });

  it.each([page, '{}', '{ "status": "login required" }'])(
    'leave a device with its last ones: %s',
    async (text) => {
      answer = '{ "API_URL": "/good/" }';
      await new AppConfigService().loadAppConfig();
      answer = text;
      await new AppConfigService().loadAppConfig();
      expect(CONFIG.API_URL).toBe('/good/');
      expect(deviceStorage.get('tx-settings')).toEqual({ API_URL: '/good/' });
    },
  );
});
