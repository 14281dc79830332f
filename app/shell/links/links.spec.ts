import { inject } from '@app/kit';
import { environment } from '@app/data/environment/config';
import '@app/shared/buttons/contact-button.component';
import { olderLayer } from '@app/testing/older-layer';
import './href.directive';
import { readLink } from './link-address';
import { UrlHandlerService } from './url-handler.service';

describe('a link', () => {
  const opened: string[] = [];
  let token: string | undefined;

  function layer() {
    const started = olderLayer({
      fakes: {
        $location: { url: (path?: string) => void opened.push(`app ${path}`) } as never,
        $txDownloadToken: { getToken: () => token },
        $txDialog: { closeOpenDialog: () => void opened.push('closes') },
      },
    });
    const links = started.run(() => inject(UrlHandlerService));
    links.setBaseUrl('conf.test, https://www.other-conf.test/,');
    return { ...started, links };
  }

  beforeEach(() => {
    opened.length = 0;
    token = undefined;
    globalThis.CONFIG = { ...environment, API_URL: 'https://api.test/v1/' };
    vi.spyOn(window, 'open').mockImplementation((url, target) => {
      opened.push(`${target === '_self' ? 'program' : 'outside'} ${String(url)}`);
      return null;
    });
  });

  it.each([
    // The event's own domains, the platform's and the page's lead into the page.
    ['https://conf.test/demo/modules/3?a=1#b', 'app /demo/modules/3'],
    ['https://www.other-conf.test/demo', 'app /demo'],
    ['txevent.example/demo', 'app /demo'],
    ['/demo/modules/3', 'app /demo/modules/3'],
    ['/demo/50%/%C3%A9/%ff', 'app /demo/50%25/%C3%A9/%25ff'],
    ['http://localhost/demo', 'app /demo'],
    ['https://www.tarvix.example/demo', 'app /demo'],
    // The platform's first page and its meetings do not.
    ['tarvix.example', 'outside https://tarvix.example'],
    ['https://www.tarvix.example/?from=app', 'outside https://www.tarvix.example/?from=app'],
    ['https://meet.tarvix.example/room', 'outside https://meet.tarvix.example/room'],
    // Nor what only mentions such a domain.
    ['mailto:info@conf.test', 'program mailto:info@conf.test'],
    [
      'https://other.test/?u=https://conf.test/',
      'outside https://other.test/?u=https://conf.test/',
    ],
    ['https://notconf.test/', 'outside https://notconf.test/'],
    ['https://shop.localhost/', 'outside https://shop.localhost/'],
    ['www.acme.test', 'outside https://www.acme.test'],
    ['acme.test:8080/a', 'outside https://acme.test:8080/a'],
    ['//acme.test/a', 'outside https://acme.test/a'],
    // Opens a phone build.
    ['app.tarvix.demo://demo', 'program app.tarvix.demo://demo'],
  ])('%s: %s', (link, expected) => {
    layer().links.open(link);
    expect(opened).toEqual([expected]);
  });

  it.each([
    ['https://api.test/v1/documents/5/', '?token=a%2Fb'],
    ['https://api.test/v1/documents/5/?a=1', '&token=a%2Fb'],
  ])('to a file of the backend, %s, carries the download token', (link, added) => {
    token = 'a/b';
    layer().links.open(`${link}#page=2`);
    expect(opened).toEqual([`outside ${link}${added}#page=2`]);
  });

  it.each([
    'https://evil.test/?x=https://api.test/v1/',
    'https://api.test/',
    'https://api.test.evil.test/v1/',
  ])('to %s does not get the token', (link) => {
    token = 'secret';
    layer().links.open(link);
    expect(opened).toEqual([`outside ${link}`]);
  });

  it.each([
    'javascript:alert(1)',
    ' JavaScript:alert(document.cookie)',
    'java\nscript:alert(1)',
    'data:text/html,x',
    'vbscript:x',
    'unsafe:javascript:alert(1)',
    'http://',
    '',
    undefined,
  ])('that would run a script or is none opens nothing: %j', (link) => {
    layer().links.open(link);
    expect([readLink(link), opened]).toEqual([undefined, []]);
  });

  it.each([
    ['email', 'ann@acme.test?cc=all', ['program mailto:ann@acme.test%3Fcc=all']],
    ['phone', '+44 1632', ['program tel:+44 1632']],
    ['website', 'acme.test', ['outside https://acme.test']],
    ['website', 'app.tarvix.demo://demo', []],
  ])('of a person’s %s, %s, opens %j', (kind, value, expected) => {
    const button = `<tx-contact-button kind="${kind}" value="value"></tx-contact-button>`;
    layer().render(button, { value }).host.querySelector('button')!.click();
    expect(opened).toEqual(expected);
  });

  it('opens a phone’s browser, but for what lies in the page', () => {
    Object.assign(window, {
      cordova: {
        InAppBrowser: { open: (url: string, target: string) => opened.push(`${target} ${url}`) },
      },
    });
    const { links } = layer();
    links.open('/demo/modules/3');
    links.open('https://other.test/');
    Reflect.deleteProperty(window, 'cordova');
    expect(opened).toEqual(['app /demo/modules/3', '_system https://other.test/']);
  });

  it('tells what it is made of', () => {
    const { links } = layer();
    expect(links.flattenAppUrl('https://www.tarvix.example/demo/modules/3')).toBe('demo/modules/3');
    expect(
      ['tel:1', 'mailto:a@b.test', '/tel'].map((link) => links.isInteractiveUrl(link)),
    ).toEqual([true, true, false]);
    expect(links.getIndexOfUrl('https://CONF.test/', 'conf')).toBe(true);
  });

  it('in a template opens by a tap, once, unless its screen handles the tap', () => {
    const { host } = layer().render(
      `<div><a href="https://a.test/">a</a><a ng-href="https://{{ b }}/">b</a>
        <a href="#c" disable-url-handler>c</a><a ng-href="{{ d }}">d</a></div>`,
      // Without a scheme a link lies beside an iPhone's page.
      { b: 'b.test', d: 'app://localhost/d.test' },
    );
    const taps = [...host.querySelectorAll('a')].map((link) => {
      const tap = new MouseEvent('click', { cancelable: true });
      link.dispatchEvent(tap);
      return tap.defaultPrevented;
    });
    expect(taps).toEqual([true, true, false, true]);
    expect(opened).toEqual([
      'closes',
      'outside https://a.test/',
      'closes',
      'outside https://b.test/',
      'closes',
      'program app://localhost/d.test',
    ]);
  });
});
