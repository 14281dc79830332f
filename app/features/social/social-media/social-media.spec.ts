import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { socialMediaModule } from '@demo/records';
import './account-dialog/account-dialog.component';
import { $txSocialMediaModule } from './social-media.models';
import './screens';

const open = vi.fn();

function layerWith(given: Parameters<typeof socialMediaModule>[0]) {
  const layer = eventLayer({
    fakes: {
      $txDialog: { closeOpenDialog: () => undefined },
      $txDownloadToken: { getToken: () => undefined },
    },
    params: { id: '16' },
  });
  layer.run(() => inject($txSocialMediaModule)).cache.push(socialMediaModule(given));
  return layer;
}

beforeEach(() => {
  open.mockReset();
  vi.stubGlobal('open', open);
  vi.stubGlobal('twttr', undefined);
  vi.stubGlobal('CONFIG', { TWITTER_WIDGETS_URL: '' });
});
afterEach(() => vi.unstubAllGlobals());

it("lists an event's accounts in one order, and leaves for those that no dialog can show", () => {
  const accounts = { instagram_username: 'isles', linkedin: 'acme', twitter_username: 'demo' };
  const { host } = layerWith(accounts).render(
    '<div><tx-social-media-module></tx-social-media-module></div>',
  );
  const rows = [...host.querySelectorAll('button')];
  expect(rows.map(({ textContent }) => textContent!.trim().split(/\s+/))).toEqual([
    ['twitter', 'demo'],
    ['linkedin', 'acme'],
    ['instagram', 'isles'],
  ]);
  for (const row of rows.slice(1)) row.click();
  expect(open.mock.calls.map(([address]) => address)).toEqual([
    'https://www.linkedin.com/company/acme',
    'https://www.instagram.com/isles',
  ]);
});

const dialog =
  '<div><tx-account-dialog media="media" module-id="16" dialog="{}"></tx-account-dialog></div>';

it.each([
  ['facebook_username', 'iframe', 'https://www.facebook.com/plugins/page.php'],
  ['youtube_username', 'iframe', 'https://www.youtube.com/embed'],
  ['snapchat_username', 'img', 'https://app.snapchat.com/web/deeplink/snapcode'],
  ['twitter_username', 'a', 'https://twitter.com/a%20b'],
])('shows the account of %s', (media, element, address) => {
  const { host } = layerWith({ [media]: 'a b' }).render(dialog, { media });
  const shown = host.querySelector(element)!;
  expect(new URL(shown.getAttribute('src') ?? shown.getAttribute('href')!).href).toContain(address);
});

it("has Twitter's script draw the timeline and the hashtags, once that is there", async () => {
  const widgets = {
    createTimeline: vi.fn().mockResolvedValue(document.createElement('i')),
    createHashtagButton: vi.fn().mockResolvedValue(undefined),
  };
  const layer = layerWith({ twitter_username: 'demo', twitter_hashtags: ['#alpha', '#beta'] });
  layer.run(() => inject('TwitterWidgets')).initialise();
  const { host } = layer.render(dialog, { media: 'twitter_username' });
  for (const tell of twttr!._e) tell({ widgets } as never);
  layer.check();
  await Promise.resolve();
  layer.check();
  const [source] = widgets.createTimeline.mock.calls[0]!;
  expect(source).toEqual({ sourceType: 'profile', screenName: 'demo' });
  expect(widgets.createHashtagButton.mock.calls[0]![2]).toMatchObject({ hashtags: 'alpha,beta' });
  expect(host.querySelector('tx-twitter-timeline a')).toBeNull();
});
