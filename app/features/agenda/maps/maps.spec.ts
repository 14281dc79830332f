import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import * as records from '@demo/records';
import './location-chips/location-chips.component';
import './maps-fetcher.service';
import { MapModule, Pindrop, StaticTextLocation, VenueMap } from './maps.models';
import './maps.routes';
import './screens';

const { map, mapModule, pindrop, textLocation } = records;
const closeOpenDialog = vi.fn();
const go = vi.fn();

function venue() {
  const layer = eventLayer({
    fakes: {
      $txDialog: { closeOpenDialog },
      device: { isNative: () => true, isIos: () => false },
    },
    go,
    params: { id: '22' },
  });
  const cache = layer.run(() => ({
    maps: inject(VenueMap).cache,
    pins: inject(Pindrop).cache,
    texts: inject(StaticTextLocation).cache,
    settings: inject(MapModule).cache,
  }));
  return { ...layer, ...cache };
}

beforeEach(() => void go.mockReset());

describe('places', () => {
  function places() {
    const { maps, pins, texts: names, ...layer } = venue();
    maps.push(map({ id: 30 }));
    pins.push([pindrop({ id: 40, map: 31 }), pindrop({ id: 30, location_name: 'Hidden' })]);
    names.push(textLocation({ id: 50 }));
    return { ...layer, pins };
  }

  it.each([
    [
      [50, 99, 40, 30],
      ['Garden', 'Desk', 'Hall A'],
    ],
    [40, ['Desk']],
    [[], []],
    [undefined, []],
  ])('with the ids %j are named in their order', (ids, names) => {
    const { texts } = places().render('<tx-location-chips locations="ids"></tx-location-chips>', {
      ids,
    });
    expect(texts('bdi')).toEqual(names);
  });

  it('open on their map, and nothing around them', () => {
    const open = vi.fn();
    const { render, check, pins } = places();
    const { host, texts } = render(
      '<div ng-click="open()"><tx-location-chips locations="[50, 40, 30]"></tx-location-chips></div>',
      { open },
    );
    for (const name of host.querySelectorAll<HTMLElement>('bdi')) name.click();
    expect(go.mock.calls).toEqual([
      ['app.map', { mapId: 31, pindrops: [40] }],
      ['app.map', { mapId: 30 }],
    ]);
    expect(closeOpenDialog).toHaveBeenCalledTimes(2);
    expect(open).not.toHaveBeenCalled();
    pins.remove(40);
    check();
    expect(texts('bdi')).toEqual(['Garden', 'Hall A']);
  });
});

describe('a module of maps', () => {
  function open(given = {}, google_link = 'https://m.test/@51.5,-0.12,15z/') {
    const { maps, pins, settings, ...layer } = venue();
    pins.push([
      pindrop({ map: 1, location_name: 'Main hall' }),
      pindrop({ id: 41, map: 2, location_name: 'Old hall', is_active: false }),
    ]);
    maps.push([
      map({ id: 1, location_name: 'Attic', image: '/img/x.png' }),
      map({ id: 2, location_name: 'cellar' }),
      map({ id: 3, location_name: 'Barn', google_link }),
      map({ id: 4, location_name: 'Elsewhere' }),
      map({ id: 5, location_name: 'Closed', is_active: false }),
    ]);
    settings.push(mapModule({ module: 22, maps: [2, 9, 3, 5, 1], ...given }));
    const { host, texts } = layer.render(
      '<tx-app><tx-module record="module"><tx-maps-module></tx-maps-module></tx-module></tx-app>',
      { module: records.module({ id: 22 }) },
    );
    return { ...layer, host, texts };
  }

  it.each([
    ['custom', ['cellar', 'Barn', 'Attic']],
    ['field', ['cellar', 'Barn', 'Attic'].reverse()],
  ])('lists its own in the order "%s"', (order_by, names) => {
    const map_ordering = { order_by, fields: [{ field: 'location_name', direction: 'ascending' }] };
    expect(open({ map_ordering }).texts('strong')).toEqual(names);
  });

  it.each([
    ['CELL', ['cellar']],
    ['HALL attic', ['Attic']],
    ['old hall', []],
  ])('finds "%s" in their names and those of the places on them', async (text, names) => {
    const { host, texts } = open();
    const field = host.querySelector('input')!;
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('change'));
    await vi.waitFor(() => expect(texts('strong')).toEqual(names));
    expect(texts('.tx-empty')).toEqual(
      names.length > 0 ? [] : ["We can't find any results for this search"],
    );
  });

  it.each([
    ['iPhone', '@51.5,-0.12,15z/', 'https://m.test/@51.5,-0.12,15z/'],
    ['Android', '@51.5,-0.12,15z/', 'geo:51.5,-0.12'],
    ['Android', 'embed', 'https://m.test/embed'],
  ])('also leads to the maps of an %s, by "%s"', (name, place, address) => {
    const agent = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(name);
    const { host } = open({}, `https://m.test/${place}`);
    agent.mockRestore();
    const links = [...host.querySelectorAll('a')].map((link) => link.getAttribute('href'));
    expect(links).toEqual([address]);
  });
});

it('a plan is on its way while what draws it comes', () => {
  const { maps, render } = venue();
  maps.push(map({ id: 30, image: '/img/x.png' }));
  const { host } = render('<tx-app><tx-map map-id="30"></tx-map></tx-app>');
  expect(host.querySelector('[role=status]')).not.toBeNull();
});

describe('a Google map', () => {
  const place = (google_link: string | null) => {
    const { maps } = venue();
    return maps.push(map({ google_link })).single(30)!;
  };

  it('knows its place', () => {
    const found = place('https://m.test/place/x/@1,2,3z/@51.5,-0.12,15z/data=a,b');
    const agent = vi.spyOn(navigator, 'userAgent', 'get');
    const links = ['Linux; Android 14', 'iPhone'].map((name) => {
      agent.mockReturnValue(name);
      return found.checkMapLink();
    });
    agent.mockRestore();
    expect(found.getMapCoordinates()).toBe('51.5,-0.12');
    expect(found.getMapZoomLevel()).toBe(15);
    expect(found.hasPindrop()).toBe(true);
    expect(links).toEqual(['geo:51.5,-0.12', found.google_link]);
    expect([found.isGoogleMap(), place('').isGoogleMap(), place(null).isGoogleMap()]).toEqual([
      true,
      true,
      false,
    ]);
  });

  it.each([
    ['https://m.test/@1,2,3z/', 'https://maps.test/js/', 'k', 'https://m.test/@1,2,3z/', 1],
    ['javascript:alert(1)', '', 'k', null, 0],
  ])('shows %s in a frame', (google_link, GOOGLE_MAP_URL, GOOGLE_API_KEY, source, scripts) => {
    globalThis.CONFIG = { GOOGLE_MAP_URL, GOOGLE_API_KEY } as never;
    const { maps, render } = venue();
    maps.push(map({ id: 30, map_type: 'gmap', google_link }));
    const { host } = render('<tx-app><tx-map map-id="30"></tx-map></tx-app>');
    expect(host.querySelector('iframe')!.getAttribute('src')).toBe(source);
    expect(host.querySelector('[role=status]'), 'its plan of earlier').toBeNull();
    const found = document.querySelectorAll('script[src="https://maps.test/js?key=k"]');
    expect(found).toHaveLength(scripts);
    for (const script of found) script.remove();
  });
});
