import { inject } from '@app/kit';
import '@app/features/agenda/maps/maps-fetcher.service';
import '@app/shared/images/image-cache.directive';
import { eventLayer } from '@app/testing/event-layer';
import { action, booth, infoboothModule, orderedBy, orderedByHand } from '@demo/records';
import './infobooths-fetcher.service';
import { $txInfobooth, $txInfoboothModule, type BoothRecord } from './infobooths.models';
import './infobooths.routes';
import './screens';

const go = vi.fn();
const run = vi.fn();

function help(params: Record<string, string> = { id: '29' }) {
  const layer = eventLayer({
    go,
    params,
    fakes: {
      $txActionsService: { onClickAction: run },
    },
  });
  const [booths, settings] = layer.run(
    () => [inject($txInfobooth).cache, inject($txInfoboothModule).cache] as const,
  );
  return { ...layer, booths, settings };
}

beforeEach(() => void [go, run].forEach((fake) => fake.mockReset()));

it('booths can be asked for by module, and saved together', async () => {
  const both = [booth({ id: 1, title: 'Wifi' }), booth({ id: 2 })];
  const { bodyOf, run } = eventLayer({
    answers: { 'apps/demo/modules/29/infobooth/booths/': both, 'apps/demo/booths/': both },
  });
  const Booth = run(() => inject($txInfobooth));
  const [first] = await Booth.queryByModule({ app: 'demo', module: 29 }).$promise;
  expect(first!.getTitle()).toBe('Wifi');
  expect(await Booth.saveBulk({ app: 'demo' }, both).$promise).toHaveLength(2);
  expect(bodyOf('apps/demo/booths/')).toEqual(both);
});

describe("a module's booths", () => {
  it.each([
    ['by title', orderedBy('title'), ['Alpha', 'béta', 'gamma']],
    ['as listed', orderedByHand(), ['gamma', 'Alpha', 'béta']],
  ])('are listed %s, and found by it', (_how, infobooth_ordering, expected) => {
    vi.useFakeTimers();
    const { booths, check, render, settings } = help();
    settings.push(infoboothModule({ infobooths: [3, 99, 1, 2], infobooth_ordering }));
    booths.push([
      booth({ id: 1, title: 'Alpha' }),
      booth({ id: 2, title: 'béta' }),
      booth({ id: 3, title: 'gamma' }),
      booth({ id: 4, title: 'Another' }),
    ]);
    const { host, texts } = render('<div><tx-infobooth-module></tx-infobooth-module></div>');
    expect(texts('strong')).toEqual(expected);
    const field = host.querySelector('input')!;
    const search = (text: string) => {
      field.value = text;
      field.dispatchEvent(new Event('input'));
      vi.advanceTimersByTime(250);
      check();
      return texts(':is(strong, .tx-empty)');
    };
    expect(['BETA', 'x'].map(search)).toEqual([['béta'], ['No data']]);
    vi.useRealTimers();
  });

  it.each<[Partial<BoothRecord>, unknown[], unknown[]]>([
    [{ infobooth_toggle: 'infobooth' }, ['app.infobooth', { infoboothId: 12 }], []],
    [{ infobooth_toggle: 'actions', actions: [action({ id: 1 })] }, [], [[action({ id: 1 })]]],
    [{ infobooth_toggle: undefined }, [], []],
  ])('open or act as they are set: %j', (given, opened, done) => {
    const { host } = help().render(
      '<div><tx-infobooth-list-item infobooth="booth"></tx-infobooth-list-item></div>',
      { booth: booth(given) },
    );
    host.querySelector('button')!.click();
    expect([go.mock.lastCall ?? [], run.mock.lastCall ?? []]).toEqual([opened, done]);
  });

  it.each([
    [{ icon_toggle: 'text', icon_text: 'wifi' }, 'wifi'],
    [{ icon_toggle: 'text', icon_text: '' }, 'info'],
    [{ icon_toggle: 'img', icon_img: '/a.png' }, '/a.png?d=96x96'],
    [{ icon_toggle: undefined }, undefined],
  ])('have a sign: %j', (given, sign) => {
    const { host } = help().render(
      '<div><tx-infobooth-list-item infobooth="booth"></tx-infobooth-list-item></div>',
      { booth: booth(given as Partial<BoothRecord>) },
    );
    const drawn = host.querySelector('.sign :is(tx-icon, img)');
    expect(drawn?.getAttribute('name') ?? drawn?.getAttribute('src') ?? undefined).toBe(sign);
  });
});

it("a booth's page shows its panels and the booths to go on to", () => {
  const { booths, render } = help({ infoboothId: '12' });
  booths.push([
    booth({
      title: 'Wifi',
      content_panels: [
        { id: 2, title: 'Rules', content: '<p>None.</p>' },
        { id: 1, title: 'Speed', content: '<p>Fair.</p>' },
      ],
      more: [15, 99, 14],
    }),
    booth({ id: 14, title: 'Food' }),
    booth({ id: 15, title: 'Way' }),
  ]);
  const { texts } = render('<div><tx-infobooth></tx-infobooth></div>');
  expect(texts(':is(h1, h2, strong)')).toEqual(['Wifi', 'Rules', 'Speed', 'More', 'Way', 'Food']);
});
