import { inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import '@app/data/cache/resource-caches';
import { firstScreenStands } from '@app/data/loading/first-screen';
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import { app, theme } from '@demo/records';
import './class-generator.directive';
import { AppTheme } from './theme.models';
import { themeModule } from './theme.module';

let block: string;
/** Its theme came inside the event's own record. */
const next = app({
  url_name: 'next',
  id: 2,
  theme: theme({ primary_color: '#222222', app_css: 'p {}' }),
});
shell({ getApp: () => (block === 'demo' ? app() : next) });

describe('the theme', () => {
  let layer: ReturnType<typeof olderLayer>;
  const params: Record<string, string> = {};

  beforeEach(() => {
    block = params['appUrl'] = 'demo';
    layer = olderLayer({
      modules: [themeModule.name],
      fakes: {
        $stateParams: params,
        $txRealtime: { on: () => [] },
        $txOfflineCache: { getBlock: () => block },
        TarvixApi: {},
        $txSplashscreen: { setImage: () => undefined },
      },
    });
  });

  it('names each change of colours, and nothing else', () => {
    const $txTheme = layer.get('$txTheme');
    $txTheme.applyTheme(undefined, undefined, undefined, undefined);
    expect([$txTheme.getThemeName(), $txTheme.getColor('primary')]).toEqual(['default0', {}]);
    $txTheme.applyTheme('#fff', '#808080', '#7f7f7f', undefined);
    $txTheme.applyTheme('#fff', '#808080', '#7f7f7f', undefined);
    expect([$txTheme.getThemeName(), $txTheme.isLight()]).toEqual(['default1', false]);
    expect($txTheme.getPalette('accent')?.contrastDefaultColor).toBe('dark');
    $txTheme.applyTheme('#fff', '#808080', '#808080', undefined);
    expect([$txTheme.getThemeName(), $txTheme.isLight()]).toEqual(['default2', true]);
  });

  it.each([
    ['500', undefined, 'rgba(51, 102, 204, 1)', 'rgba(255, 255, 255, 0.87)'],
    ['50', undefined, 'rgba(153, 179, 230, 1)', 'rgba(0, 0, 0, 0.87)'],
    ['700', '.5', 'rgba(41, 82, 163, .5)', 'rgba(255, 255, 255, 0.87)'],
    ['A700', undefined, 'rgba(5, 36, 97, 1)', 'rgba(255, 255, 255, 0.87)'],
    ['1000', undefined, undefined, undefined],
  ])('gives the shade %s', (hue, opacity, value, contrast) => {
    const $txTheme = layer.get('$txTheme');
    $txTheme.applyTheme('#3366cc', '#000', '#fff', '#f00');
    expect($txTheme.getColor('primary', hue, opacity)).toEqual(value ? { value, contrast } : {});
  });

  it('paints an element in palette colours, and again when they change', () => {
    const $txTheme = layer.get('$txTheme');
    $txTheme.applyTheme('#3366cc', '#000', '#fff', '#f00');
    const { host, scope } = layer.render('<p tx-colors="colors"></p>', {
      colors: { background: 'primary--0.5' },
    });
    expect(host.style.background).toBe('rgba(51, 102, 204, 0.5)');
    expect(host.style.color).toBe('rgba(255, 255, 255, 0.87)');
    $txTheme.applyTheme('#ffffff', '#000', '#fff', '#f00');
    layer.check();
    expect(host.style.color).toBe('rgba(0, 0, 0, 0.87)');
    scope['colors'] = { color: 'accent' };
    layer.check();
    expect([host.style.background, host.style.color]).toEqual(['', 'rgb(0, 0, 0)']);
  });

  it("dresses the page as the event's records say, live, and undresses it for the next event", async () => {
    const { cache } = layer.run(() => inject(AppTheme));
    const apps = layer.run(() => inject(App)).cache;
    const fonts = () => document.body.style.fontFamily;
    const css = () => document.querySelector('[tx-custom-css]')?.textContent;
    const icons = () => document.querySelectorAll('link[rel^="apple-touch-icon"]').length;

    const font_config = {
      font_family: 'Plain',
      font_custom_files: [{ font_file: '/files/p.ttf' }],
    };
    apps.push([app({ font_config }), app({ url_name: 'next', id: 2, font_config })]);
    layer.check();
    expect(fonts()).toContain('"Plain"');

    cache.push([theme({ app: 'other', id: 9, primary_color: '#999999' }), theme()]);
    const { scope } = layer.render('<tx-app><tx-app-theme></tx-app-theme></tx-app>');
    const { style } = document.documentElement;
    expect(style.getPropertyValue('--tx-primary')).toBe('#3366cc');

    const font_data = { url: '/files/fancy.css', font_family: 'Fancy' };
    cache.push(
      theme({
        primary_color: '#00695C',
        font_style: [{ font_data }],
        icon_image: '/img/icon.png',
        app_css: 'p { top: 0 }<Script>alert(1)</SCRIPT></style><b>',
      }),
    );
    firstScreenStands();
    await vi.waitFor(() => expect(icons()).toBe(2));
    expect(style.getPropertyValue('--tx-primary')).toBe('#00695c');
    expect(document.head.querySelector('link[href$="/files/fancy.css"]')).not.toBeNull();
    expect([fonts(), css()]).toEqual(['"Fancy", var(--tx-font)', 'p { top: 0 }</style><b>']);

    scope.$destroy();
    block = params['appUrl'] = 'next';
    apps.push(app({ url_name: 'next', id: 2, font_config }));
    layer.check();
    expect([fonts(), css(), icons()]).toEqual(['"Plain", var(--tx-font)', '', 0]);
    layer.render('<tx-app><tx-app-theme></tx-app-theme></tx-app>');
    expect([style.getPropertyValue('--tx-primary'), css()]).toEqual(['#222222', 'p {}']);
  });

  it.each([
    ['Nunito', '/files/nunito.woff2', '400', 'normal'],
    ['Nunito', '/files/Nunito-SemiBoldItalic.ttf', '600', 'italic'],
    ['Nunito', '/files/nunito_extra-bold.otf?v=2', '800', 'normal'],
    ['Black Oak', '/files/BlackOak-Regular.woff', '400', 'normal'],
    ['Inter', '/files/inter-v12-latin-700italic.woff2', '700', 'italic'],
    ['Inter', '/files/Inter-VariableFont_wght.ttf', '100 900', 'normal'],
  ])('takes the cut of %s from the name of %s', (family, file, weight, style) => {
    layer.get('$txThemeFonts').addFontFile(file, family);
    const face = document.head.querySelector('style:last-of-type')!.textContent;
    expect(face).toContain(`font-weight: ${weight}; font-style: ${style};`);
  });

  it('keeps one theme an event, whichever way the record names it', () => {
    const { cache } = layer.run(() => inject(AppTheme));
    cache.push(theme({ app: 1 as never }));
    for (const app of ['demo', undefined]) {
      cache.push(theme({ app, primary_color: '#111111' }));
      expect(cache.query().map((record) => record.getPrimaryColor())).toEqual(['#111111']);
    }
  });
});

it('makes classes of a record’s fields and leaves the others', () => {
  const place = { id: 7, times: [{ start: 9 }], name: 'Main hall', day: new Date(0), $$hashKey: 1 };
  const { check, render } = olderLayer();
  const { host, scope } = render(
    '<p class="card" tx-class-generator tx-class-generator-value="place"></p>',
    { place },
  );
  const own = () => [...host.classList].filter((name) => !name.startsWith('ng-'));
  expect(own()).toEqual([
    'card',
    'tx-field-id-7',
    'tx-field-times-0-start-9',
    'tx-field-name-Main',
    'hall',
    'tx-field-day-1970-01-01T00:00:00.000Z',
  ]);
  host.classList.remove('tx-field-id-7');
  Object.assign(scope, { place: { ...place } });
  check();
  expect(own()).not.toContain('tx-field-id-7');
  Object.assign(scope, { place: { id: 8 } });
  check();
  expect(own()).toEqual(['card', 'hall', 'tx-field-id-8']);
});
