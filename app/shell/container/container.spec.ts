import { environment } from '@app/data/environment/config';
import '@app/data/storage/storage.service';
import { inject } from '@app/kit';
import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import './container/container.component';
import { ContainerService } from './container.service';

describe('the form for event codes', () => {
  const error = vi.fn();
  const go = vi.fn();
  const applyTheme = vi.fn();
  const setLanguage = vi.fn();
  const showTexts = vi.fn();
  const tell = vi.fn();

  function open(provider: string, get = vi.fn()) {
    globalThis.CONFIG = { ...environment, API_URL: 'https://api.test/' };
    const layer = olderLayer({
      params: {},
      fakes: {
        $http: { get },
        $state: { go },
        TarvixApi: apiAt('https://api.test/'),
        $txDialog: { error },
        $txFailures: { tell },
        $txLanguageInterceptor: { setLanguage },
        $txTheme: { applyTheme },
        $txThemeCss: { setCss: vi.fn() },
        i18nService: { showTexts },
        device: { getProvider: () => provider, isNative: () => true },
      } as never,
    });
    const container = layer.run(() => inject(ContainerService));
    container.setApp('old');
    const { host, scope } = layer.render('<tx-container></tx-container>');
    const submit = async (code: string) => {
      const field = host.querySelector('input')!;
      field.value = code;
      field.dispatchEvent(new Event('change'));
      host.querySelector('form')!.dispatchEvent(new Event('submit', { cancelable: true }));
      await new Promise((resolve) => setTimeout(resolve, 5));
      layer.check();
      return field.value;
    };
    return { container, submit, get, leave: () => scope.$destroy() };
  }

  beforeEach(() => vi.clearAllMocks());

  it.each([
    ['tx', '#6EBD44', 'en'],
    ['bellwyn', '#07e2c2', 'es'],
    ['Tarvix', undefined, undefined],
  ])('looks and speaks as %s wants it, and forgets the last event', (provider, color, language) => {
    const { container } = open(provider);
    expect(applyTheme.mock.calls[0]?.[0]).toBe(color);
    expect(setLanguage).toHaveBeenCalledWith(language);
    expect(showTexts.mock.calls).toEqual(language ? [[language]] : []);
    expect(container.getApp()).toBeUndefined();
  });

  it('enters the event that the server knows', async () => {
    const get = vi.fn().mockResolvedValue({ data: { url_name: 'conf2027' } });
    const { container, submit } = open('tarvix', get);
    expect(await submit('  Conf2027 ')).toBe('');
    expect(get).toHaveBeenCalledWith('https://api.test/apps/conf2027/', { noAuth: true });
    expect(container.getApp()).toBe('conf2027');
    expect(go).toHaveBeenCalledWith(
      'app',
      { appUrl: 'conf2027' },
      { reload: true, location: 'replace' },
    );
  });

  it('calls nobody away who has gone back to the event before', async () => {
    const get = vi.fn();
    const { container, leave, submit } = open('tarvix', get);
    get.mockImplementation(() => {
      leave();
      return Promise.resolve({ data: { url_name: 'conf2027' } });
    });
    await submit('conf2027');
    expect(get).toHaveBeenCalledOnce();
    expect([container.getApp(), go.mock.calls]).toEqual([undefined, []]);
  });

  const NOT_FOUND = 'Event not found. Check your shortcode and try again.';
  it.each([
    ['ab', undefined, `${NOT_FOUND} - Status: -1`],
    ['1abc', undefined, `${NOT_FOUND} - Status: -1`],
    ['a'.repeat(21), undefined, `${NOT_FOUND} - Status: -1`],
    ['abc', 404, NOT_FOUND],
  ])('refuses %s (answer: %s)', async (code, status, text) => {
    const get = vi.fn().mockRejectedValue({ status });
    const { submit } = open('tarvix', get);
    expect(await submit(code)).toBe('');
    expect(get).toHaveBeenCalledTimes(status === undefined ? 0 : 1);
    expect(error).toHaveBeenCalledWith(text);
    expect(go).not.toHaveBeenCalled();
  });

  it.each([
    ['without an answer', () => Promise.reject({ status: -1 })],
    ['that the server could not take', () => Promise.reject({ status: 500 })],
    ['that something else has answered', () => Promise.resolve({ data: {} })],
  ])('keeps a code %s', async (_case, answer) => {
    const { submit } = open('tarvix', vi.fn(answer));
    expect(await submit('a'.repeat(20))).toBe('a'.repeat(20));
    expect(tell).toHaveBeenCalledOnce();
    expect([error, go].flatMap(({ mock }) => mock.calls)).toEqual([]);
  });
});
