import { bannerAd, module } from '@demo/records';
import { inject } from '@app/kit';
import '@app/shell/analytics/analytics-node';
import '@app/shell/analytics/analytics.directive';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { eventLayer } from '@app/testing/event-layer';
import { BANNER_INTERVAL } from './app-banner-ad/app-banner-ad.component';
import { $txBannerAd } from './banner-ads.models';

const ad = '<tx-app-banner-ad></tx-app-banner-ad><p></p>';
const screen = `<tx-module record="module">${ad}</tx-module>`;
const menu = `<tx-sidebar-left><tx-sidebar-left-menu>${ad}</tx-sidebar-left-menu></tx-sidebar-left>`;

describe('banner ads', () => {
  const log = vi.fn();
  const open = vi.fn();

  let arrive: (transition: { entering: () => unknown[] }) => void;

  function start(allow_banner_ads = true, ads = [1, 2, 3], place = screen) {
    const onSuccess = (_: object, hook: typeof arrive) => {
      arrive = hook;
      return () => undefined;
    };
    const $transitions = { onSuccess } as never;
    const layer = eventLayer({ fakes: { $log: { ...console, log }, $transitions } });
    vi.spyOn(UrlHandlerService.prototype, 'open').mockImplementation(open);
    const { cache } = layer.run(() => inject($txBannerAd));
    cache.push(ads.map((id) => bannerAd({ id, image: `/${id}.png` })));
    cache.push(bannerAd({ id: 4, is_active: false }));
    const { host } = layer.render(`<div tx-analytics tx-analytics-label="app">${place}</div>`, {
      module: module({ allow_banner_ads }),
    });
    const wait = (milliseconds: number) => {
      vi.advanceTimersByTime(milliseconds);
      layer.check();
      return host.querySelector('img:last-child')?.getAttribute('ic-src');
    };
    return { ...layer, cache, host, wait };
  }

  beforeEach(() => {
    vi.useFakeTimers();
    log.mockClear();
    open.mockClear();
  });
  afterEach(() => vi.useRealTimers());

  it('show one after the other, and at once what moves up', () => {
    const { cache, wait } = start();
    expect(wait(1)).toBe('/1.png');
    expect(wait(BANNER_INTERVAL)).toBe('/2.png');
    cache.remove(1);
    expect(wait(5)).toBe('/3.png');
    expect(wait(BANNER_INTERVAL)).toBe('/2.png');
  });

  it.each([
    ['for the next screen', screen, '/late.png'],
    ['in a menu for the next start', menu, undefined],
  ])('push nothing away: what comes late waits %s', (_, place, expected) => {
    const { cache, wait } = start(true, [], place);
    wait(100);
    cache.push(bannerAd({ image: '/late.png' }));
    expect(wait(BANNER_INTERVAL)).toBeUndefined();
    arrive({ entering: () => [] });
    expect(wait(5), 'a filter that was chosen').toBeUndefined();
    arrive({ entering: () => ['the next screen'] });
    expect(wait(5)).toBe(expected);
  });

  it('open their web address', () => {
    const { cache, host, wait } = start();
    wait(1);
    host.querySelector('button')!.click();
    expect(open).toHaveBeenCalledWith('https://ad.test/');
    expect(log.mock.calls[0]).toContain('app.banner_ad(1)');
    cache.push(bannerAd({ id: 1, url: '' }));
    wait(5);
    expect(host.querySelector('button')!.disabled).toBe(true);
  });

  it('stay away where the module allows none', () => {
    const { wait } = start(false);
    expect(wait(1)).toBeUndefined();
  });
});
