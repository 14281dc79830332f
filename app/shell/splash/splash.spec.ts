import { speak } from '@app/shared/languages/translation';
import { olderLayer } from '@app/testing/older-layer';
import { watchSplash } from './splash-notice';
import './splashscreen';

it('a phone’s own splash stays until the page has something to show, or a sentence in its place', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const own = { show: vi.fn(), hide: vi.fn() };
  Object.assign(navigator, { splashscreen: own });
  document.body.innerHTML = `
    <div id="tx-splashscreen"></div>
    <template id="tx-splashscreen-notice"><div><p>Offline</p><button>RETRY</button></div></template>`;
  const page = document.querySelector('#tx-splashscreen')!;
  const { get } = olderLayer({ fakes: { device: { isNative: () => true } } });
  const splash = get('$txSplashscreen');

  watchSplash();
  vi.advanceTimersByTime(9000);
  expect(own.hide).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  expect(own.hide).toHaveBeenCalledOnce();
  expect(page.textContent).toContain('Offline');

  splash.hide();
  await Promise.resolve();
  expect(own.hide).toHaveBeenCalledTimes(2);
  expect(page.textContent).toBe('');

  splash.show();
  speak('en');
  await Promise.resolve();
  expect(own.show).toHaveBeenCalledOnce();
  vi.advanceTimersByTime(10_000);
  expect(own.hide).toHaveBeenCalledTimes(3);
  expect(page.textContent).toContain('Please check your connection');
  vi.useRealTimers();
});
