import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import '../dates/app-time.component';
import './class-generator.directive';
import './if-limitations.directive';

const event = {
  app: undefined as object | undefined,
  limitations: undefined as object | undefined,
  places: [] as object[],
};

shell({ getApp: () => event.app, getAppLimitations: () => event.limitations });

const show = (content: string, values?: Record<string, unknown>) => {
  const layer = olderLayer({
    fakes: { $txMeetingsLocations: { cache: { query: () => event.places } as never } },
  });
  const { host, scope } = layer.render(`<tx-app>${content}</tx-app>`, values);
  return { element: host.querySelector<HTMLElement>('[tested]')!, scope, check: layer.check };
};

describe('what an event has switched off', () => {
  const on = { can_chat: true, meetings_enabled: true };
  const place = [{ id: 1 }];

  it.each([
    { flags: 'chat', app: on, shown: true },
    { flags: 'chat', app: { can_chat: false }, shown: false },
    { flags: 'meetings', app: on, places: place, shown: true },
    { flags: 'meetings', app: on, shown: false },
    { flags: 'whitelabelled', app: on, limitations: { whitelabelled: true }, shown: true },
    { flags: 'whitelabelled', app: on, limitations: { whitelabelled: 1 }, shown: false },
    { flags: 'whitelabelled|chat', app: on, shown: true },
    { flags: '', app: on, shown: false },
  ])('$flags of $app, $limitations: shown $shown', ({ flags, app, limitations, places, shown }) => {
    Object.assign(event, { app, limitations: limitations ?? {}, places: places ?? [] });
    const hidden = (attributes: string) =>
      show(`<p tested tx-if-limitations="${flags}" ${attributes}></p>`).element.classList.contains(
        'ng-hide-limitations',
      );
    expect([hidden(''), hidden('tx-if-limitations-invert')]).toEqual([!shown, shown]);
  });

  it('shows until the event’s limits are known', () => {
    Object.assign(event, { app: on, limitations: undefined });
    const { element, check } = show('<p tested tx-if-limitations="whitelabelled"></p>');
    expect(element.className).not.toContain('ng-hide-limitations');
    event.limitations = {};
    check();
    expect(element.className).toContain('ng-hide-limitations');
  });
});

it('writes a time by the clock of the event', () => {
  event.app = { timezone: 'Europe/London', twenty_four_hour_time: false };
  const { element, scope, check } = show('<tx-app-time tested ng-model="time"></tx-app-time>', {
    time: new Date('2026-01-05T21:05:00Z'),
  });
  expect(element.textContent).toBe('09:05pm');
  event.app = { timezone: 'Europe/London', twenty_four_hour_time: true };
  check();
  expect(element.textContent).toBe('21:05');
  Object.assign(scope, { time: null });
  check();
  expect(element.textContent).toBe('');
});

it('makes classes of a record’s fields and leaves the others', () => {
  const place = { id: 7, times: [{ start: 9 }], name: 'Main hall', day: new Date(0), $$hashKey: 1 };
  const { element, scope, check } = show(
    '<p tested class="card" tx-class-generator tx-class-generator-value="place"></p>',
    { place },
  );
  const own = () => [...element.classList].filter((name) => !name.startsWith('ng-'));
  expect(own()).toEqual([
    'card',
    'tx-field-id-7',
    'tx-field-times-0-start-9',
    'tx-field-name-Main',
    'hall',
    'tx-field-day-1970-01-01T00:00:00.000Z',
  ]);
  element.classList.remove('tx-field-id-7');
  Object.assign(scope, { place: { ...place } });
  check();
  expect(own()).not.toContain('tx-field-id-7');
  Object.assign(scope, { place: { id: 8 } });
  check();
  expect(own()).toEqual(['card', 'hall', 'tx-field-id-8']);
});
