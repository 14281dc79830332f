import { person } from '@demo/records';
import { People } from '@app/data/people/people.models';
import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import './compile-html.directive';
import './file-icon.pipe';
import './linked-text.directive';
import './trusted-url.pipe';

describe('rich text', () => {
  const layer = olderLayer();
  const show = (html: unknown) => layer.render('<div compile-html="html"></div>', { html });

  it.each([
    ['a script', '<p>Hi</p><script>alert(1)</script>', '<p>Hi</p>'],
    ['an event handler', '<b onclick="alert(1)">Hi</b>', '<b>Hi</b>'],
    ['a script address', '<a href="javascript:alert(1)">Hi</a>', '<a>Hi</a>'],
    ['a script in a frame', '<iframe src="javascript:alert(1)"></iframe>Hi', 'Hi'],
    ['attributes of the older layer', '<i data-ng-init="x()" ng-click="x()">Hi</i>', '<i>Hi</i>'],
    ['pictures held in the text', 'a<img src="data:image/png;base64,A">&lt;img src=x&gt;b', 'ab'],
  ])('loses %s', (_what, html, rest) => {
    expect(show(html).host.innerHTML).toBe(rest);
  });

  it.each([
    ['braces', '<p>{{ 1 + 1 }}</p>', '<p>{{ 1 + 1 }}</p>'],
    ['inline styles and classes', '<p style="color: red" class="a">Hi</p>', '<p>Hi</p>'],
    ['frames', '<iframe src="https://video.test/1"></iframe>', ''],
    ['fields', '<form><input name="a"><button>Go</button></form>', 'Go'],
    ['sound', '<audio src="/a.mp3" autoplay=""></audio>', ''],
  ])('of organisers keeps %s, that of attendees is a text', (_what, html, rest) => {
    const { host } = layer.render('<div compile-html="html" from-organiser></div>', { html });
    expect(host.innerHTML).toBe(html.replace('<form>', '<form target="_blank">'));
    expect(show(html).host.innerHTML).toBe(rest);
  });

  it('of attendees shows pictures of the page, the API and people only', () => {
    const { render, run } = eventLayer();
    run(() => inject(People)).cache.push(person({ picture: 'https://files.test/1' }));
    const pictures = ['/a', 'https://api.test/b', 'https://files.test/c', 'https://spy.test/d'];
    const html = pictures.map((src) => `<img srcset="https://spy.test/e" src="${src}">`).join('');
    const { host } = render('<div compile-html="html"></div>', { html });
    const shown = pictures.slice(0, 3).map((src) => `<img src="${src}">`);
    expect(host.innerHTML).toBe(shown.join(''));
  });

  it('has ids of its own, by which its parts still find each other', () => {
    const html = `<a href="#part">1</a><a href="#">2</a><h2 id="part">3</h2><label for="field">4</label>
      <input id="field" name="e-mail"><img usemap="#map"><map name="map"></map>
      <svg><g id="sky"></g><rect fill="url(#sky)"></rect></svg>`;
    const once = layer.render('<p compile-html="html" from-organiser></p>', { html }).host;
    const twice = layer.render('<p compile-html="html" from-organiser></p>', {
      html: once.innerHTML,
    }).host;
    for (const host of [once, twice]) {
      const values = [...host.querySelectorAll('*')].flatMap((element) =>
        Array.from(element.attributes, ({ value }) => value).sort(),
      );
      expect(values.join(' ').replaceAll('user-content-', '~')).toBe(
        '#~part # ~part ~field e-mail ~field #~map ~map ~sky url(#~sky)',
      );
    }
  });

  it('brings our own elements to life, without what their attributes say', () => {
    shell({ getApp: () => ({ start: new Date('2999-01-01') }) as never });
    const html = '<tx-countdown-timer ng-init="$root.x = 1">{{ 1 }}</tx-countdown-timer>';
    const { host } = layer.render('<tx-app><p compile-html="html" from-organiser></p></tx-app>', {
      html,
    });
    expect(host.textContent).toContain('Event starts in:');
    expect(layer.get('$rootScope')).not.toHaveProperty('x');
  });

  it('opens links as all others of the page', () => {
    const open = vi.spyOn(UrlHandlerService.prototype, 'open').mockReturnValue(false);
    const closeOpenDialog = vi.fn();
    const { host } = olderLayer({
      fakes: { $txDialog: { closeOpenDialog }, $txDownloadToken: {}, device: {} },
    }).render('<div compile-html="html"></div>', { html: '<a href="/demo"><b>Here</b></a>' });
    const click = new MouseEvent('click', { bubbles: true, cancelable: true });
    host.querySelector('b')!.dispatchEvent(click);
    expect([open.mock.calls, click.defaultPrevented]).toEqual([[['/demo']], true]);
    expect(closeOpenDialog).toHaveBeenCalled();
  });

  it('follows its value, also when that becomes empty', () => {
    const { host, scope } = show('one');
    for (const html of ['two', '']) {
      scope['html'] = html;
      layer.check();
      expect(host.innerHTML).toBe(html);
    }
  });
});

it.each([
  ['application/vnd.ms-excel', 'grid_on'],
  ['image/png', 'image'],
  ['application/pdf', 'insert_drive_file'],
  ['application/vnd.ms-powerpoint', 'slideshow'],
  ['text/plain', 'description'],
  ['application/zip', 'insert_drive_file'],
  [undefined, 'insert_drive_file'],
])('a file of type %s has the icon %s', (type, icon) => {
  const { host } = olderLayer().render('<i>{{ type | fileicon }}</i>', { type });
  expect(host.textContent).toBe(icon);
});

it.each([
  ['https://maps.test/a?b=1', 'https://maps.test/a?b=1'],
  ['www.maps.test', 'https://www.maps.test/'],
  ['javascript:alert(1)', ''],
  [null, ''],
])('a frame for %s shows "%s"', (url, shown) => {
  const { host } = olderLayer().render('<iframe ng-src="{{ url | toTrustedUrl }}"></iframe>', {
    url,
  });
  expect(host.getAttribute('src') ?? '').toBe(shown);
});

it('typed text stays as it is, and its web addresses open through the link handler', () => {
  const layer = olderLayer({ fakes: { $txDownloadToken: {}, device: {} } });
  const open = vi.spyOn(
    layer.run(() => inject(UrlHandlerService)),
    'open',
  );
  open.mockReturnValue(false);
  const text = '<b>Slides</b>: example.org/a?b=1, https://acme.test. Not javascript:alert(1)';
  const { host } = layer.render('<p tx-linked-text="text"></p>', { text });
  expect(host.textContent).toBe(text);
  const links = [...host.querySelectorAll('a')];
  expect(links.map(({ href }) => href)).toEqual([
    'https://example.org/a?b=1',
    'https://acme.test/',
  ]);
  links[0]!.click();
  expect(open).toHaveBeenLastCalledWith('https://example.org/a?b=1');
});
