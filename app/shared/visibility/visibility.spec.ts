/*
 * Checks when the tx-if-limitations attribute hides its element. The tests write the app, its
 * limitations and its places into the one shared event record, which the fakes read through
 * functions. show() then renders a paragraph inside tx-app, and the ng-hide-limitations class on
 * it tells the outcome.
 */
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import './if-limitations.directive';

const event = {
  app: undefined as object | undefined,
  limitations: undefined as object | undefined,
  places: [] as object[],
};

// Getters, not values: each call reads the record as it is then, so a test can change it after
// rendering.
shell({ getApp: () => event.app, getAppLimitations: () => event.limitations });

const show = (attributes: string) => {
  const layer = olderLayer({
    fakes: { $txMeetingsLocations: { cache: { query: () => event.places } as never } },
  });
  const { host } = layer.render(`<tx-app><p ${attributes}></p></tx-app>`);
  return { element: host.querySelector('p')!, check: layer.check };
};

describe('what an event has switched off', () => {
  const on = { can_chat: true, meetings_enabled: true };
  const place = [{ id: 1 }];

  // One flag that holds is enough: whitelabelled|chat shows through can_chat although no
  // limitation is set. A limitation must be true itself, as 1 still hides.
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
    // A case without limitations gets an empty object, since undefined would mean that they are
    // not known yet.
    Object.assign(event, { app, limitations: limitations ?? {}, places: places ?? [] });
    const hidden = (attributes: string) =>
      show(`tx-if-limitations="${flags}" ${attributes}`).element.classList.contains(
        'ng-hide-limitations',
      );
    expect([hidden(''), hidden('tx-if-limitations-invert')]).toEqual([!shown, shown]);
  });

  it('shows until the event’s limits are known', () => {
    Object.assign(event, { app: on, limitations: undefined });
    const { element, check } = show('tx-if-limitations="whitelabelled"');
    expect(element.className).not.toContain('ng-hide-limitations');
    event.limitations = {};
    check();
    expect(element.className).toContain('ng-hide-limitations');
  });
});
