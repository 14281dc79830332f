import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { angular, configure, inject } from '@app/kit';
import { olderLayer } from '@app/testing/older-layer';
import { hash } from './image-cache.service';
import './image-cache.directive';
import './image-loader.directive';
import { sizedImage } from './sized-image';
import './sized-image.directives';

it.each([
  ['https://a.test/x.png?w=1&v=2', 96, 96, 'https://a.test/x.png?d=96x96'],
  ['//a.test/x.png', 0, 0, 'https://a.test/x.png'],
  ['https://a.test/caf%C3%A9%20one.png', 96, 48, 'https://a.test/café one.png?d=96x48'],
  [
    'https://a.test/a%23b%3Fc%2525%22%5C.png',
    9,
    9,
    'https://a.test/a%23b%3Fc%2525%22%5C.png?d=9x9',
  ],
  ['https://a.test/100%.png', 9, 9, 'https://a.test/100%.png?d=9x9'],
  ['/x.png', 96, undefined, '/x.png?d=96x96'],
  ['/x.png?v=2', undefined, 0, '/x.png?v=2'],
  ['', 10, 10, ''],
  [undefined, 10, 10, ''],
])('%s in %s by %s is %s', (address, width, height, sized) => {
  expect(sizedImage(address, width, height)).toBe(sized);
});

it('sizes sources and backgrounds, and no address ends the style', () => {
  const { host } = olderLayer().render(
    `<p><img tx-image-src image-src="src" image-height="40">
     <i tx-image-background image-src="src" image-width="40" image-size="'cover'"></i></p>`,
    { src: '/a%22b' },
  );
  expect(host.querySelector('img')!.getAttribute('src')).toBe('/a%22b?d=40x40');
  const { backgroundImage, backgroundSize } = host.querySelector('i')!.style;
  expect([backgroundImage, backgroundSize]).toEqual(['url("/a%22b?d=40x40")', 'cover']);
});

describe('the picture loader', () => {
  /** Downloads that the test lets succeed or fail. */
  let pictures: HTMLImageElement[];
  const sources = () => pictures.map(({ src }) => src.split('/').at(-1));

  const module = angular.module('test.images', []);
  configure(module, () => {
    const loading = inject('$txProgressiveLoadingProvider');
    for (const [name, side] of Object.entries({ small: 100, medium: 400, large: 1200 })) {
      loading.profile(name, { width: side, height: side, classes: [name] });
    }
    inject('$txImageLoaderProvider').setImageInterceptor(
      () => (id, profile) => `/${String(id)}-${profile}`,
    );
  });

  function show(side: number) {
    pictures = [];
    vi.stubGlobal('Image', function FakeImage() {
      const picture = document.createElement('img');
      pictures.push(picture);
      return picture;
    });
    vi.spyOn(Element.prototype, 'clientWidth', 'get').mockReturnValue(side);
    vi.spyOn(Element.prototype, 'clientHeight', 'get').mockReturnValue(side);
    const layer = olderLayer({ modules: [module.name] });
    const { host } = layer.render('<div tx-image-loader="id"></div>', { id: 'ann' });
    return { host, check: layer.check };
  }

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  it('loads up to the size that fills the element, and shows the best that is there', () => {
    const { host, check } = show(300);
    expect(sources()).toEqual(['ann-small', 'ann-medium']);
    const shown = pictures.map((picture) => {
      picture.onload!(new Event('load'));
      check();
      return [host.className.replace(/ng-\w+ ?/g, ''), host.style.backgroundImage];
    });
    expect(shown).toEqual([
      ['small', 'url("/ann-small")'],
      ['medium', 'url("/ann-medium")'],
    ]);
  });

  it('loads every size when none fills the element, and asks again for a missing one after 10 s', () => {
    const { check } = show(2000);
    expect(sources()).toHaveLength(3);
    pictures[0]!.onerror!('missing');
    check();
    vi.advanceTimersByTime(9000);
    check();
    expect(sources()).toHaveLength(3);
    vi.advanceTimersByTime(1000);
    check();
    expect(sources().at(-1)).toBe('ann-small');
  });
});

describe('the picture cache', () => {
  it('names files as it always did', () => {
    expect([hash(''), hash('abc')]).toEqual([0, 96354]);
  });

  it('loads directly in a browser, and keeps a file on a phone', async () => {
    const show = () =>
      olderLayer({ fakes: { $$angularInjector: TestBed.inject(Injector) } }).render(
        '<img img-cache ic-src="{{ src }}">',
        { src: '/a.png' },
      ).host;
    expect(show().getAttribute('src')).toBe('/a.png');

    const files = new Map<string, Blob>();
    vi.stubGlobal('requestFileSystem', (...[, , done]: [0, 0, (system: object) => void]) =>
      done({
        root: {
          getFile: (name: string, _: object, found: (f: object) => void) => found(fileOf(name)),
        },
      }),
    );
    const fileOf = (name: string) => ({
      file: (read: (content: Blob) => void) => read(files.get(name) ?? new Blob()),
      createWriter: (write: (writer: object) => void) => {
        const writer = {
          onwriteend: () => undefined,
          truncate: () => writer.onwriteend(),
          write: (content: Blob) => {
            files.set(name, content);
            writer.onwriteend();
          },
        };
        write(writer);
      },
    });
    vi.stubGlobal('fetch', async () => new Response('picture'));
    vi.spyOn(URL, 'createObjectURL').mockReturnValue('blob:kept');
    show();
    await vi.waitFor(() => expect(files.size).toBe(1));
    const later = show();
    await vi.waitFor(() => expect(later.getAttribute('src')).toBe('blob:kept'));
    vi.unstubAllGlobals();
  });
});
