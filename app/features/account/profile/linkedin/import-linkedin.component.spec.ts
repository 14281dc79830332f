import { Component } from '@app/kit';
import type { PersonRecord } from '@app/data/people/people.models';
import { eventLayer } from '@app/testing/event-layer';
import { app } from '@demo/records/event';
import { person } from '@demo/records/people';
import './import-linkedin.component';
import type { LinkedInProfile } from './linkedin.service';

let screen: ScreenStandIn;

@Component({ selector: 'txProfileEdit', template: '<div ng-transclude></div>', transclude: true })
class ScreenStandIn {
  person: PersonRecord = person({ phone: '123' });
  importing = false;
  isImporting = () => this.importing;
  constructor() {
    // eslint-disable-next-line @typescript-eslint/no-this-alias -- the test looks at it
    screen = this;
  }
}

const profile: LinkedInProfile = {
  firstName: 'Anna',
  lastName: 'Leeds',
  positions: {
    values: [
      { isCurrent: false, title: 'Baker', company: { name: 'Bread' } },
      { isCurrent: true, title: 'Pilot', company: { name: 'Air' } },
      { isCurrent: true, title: 'Writer', company: { name: 'Books' } },
    ],
  },
};

/** Stands in for what LinkedIn's script makes. */
function sdk({ signsIn = true, refuses = false } = {}) {
  let authorised = false;
  let onAuth: () => void;
  return {
    User: {
      isAuthorized: () => authorised,
      authorize() {
        authorised = signsIn;
        if (signsIn) setTimeout(onAuth);
        else dispatchEvent(new Event('focus'));
      },
    },
    Event: { on: (_sdk: unknown, _name: string, callback: () => void) => (onAuth = callback) },
    API: {
      Raw: () => {
        const call = {
          result: (callback: (found: LinkedInProfile) => void) => {
            if (!refuses) callback(profile);
            return call;
          },
          error: (callback: (reason: unknown) => void) => {
            if (refuses) callback({ status: 500 });
            return call;
          },
        };
        return call;
      },
    },
  };
}

function open(linkedin_api_key = 'key', script = 'https://linkedin.test/in.js') {
  vi.stubGlobal('CONFIG', { LINKEDIN_SDK_URL: script });
  document.body.replaceChildren();
  const toasts: string[] = [];
  const { host } = eventLayer({
    fakes: { $txToast: { success: async (text) => void toasts.push(text) } },
    frame: { getApp: () => app({ linkedin_api_key }) },
  }).render(
    `<tx-app><tx-profile-edit>
      <tx-profile-edit-import-linked-in></tx-profile-edit-import-linked-in>
    </tx-profile-edit></tx-app>`,
  );
  return { button: host.querySelector('button'), toasts };
}

function load(made: ReturnType<typeof sdk>) {
  vi.stubGlobal('IN', made);
  globalThis.onLinkedInApiLoad!();
}

describe('importing from LinkedIn', () => {
  afterEach(() => vi.unstubAllGlobals());

  it('is offered by events that have a key for it', () => {
    expect([open('').button, open('key', '').button]).toEqual([null, null]);
    expect(document.querySelector('script')).toBeNull();
    expect(open().button).not.toBeNull();
    const script = document.querySelector('script')!;
    expect([script.src, script.textContent!.split('\n')[0]]).toEqual([
      'https://linkedin.test/in.js',
      'api_key: key',
    ]);
  });

  it('takes name, text and first present position, and leaves the rest', async () => {
    const { button, toasts } = open();
    load(sdk());
    button!.click();
    expect(screen.importing).toBe(true);
    await vi.waitFor(() => expect(toasts).toEqual(['Profile imported!']));
    expect(screen).toMatchObject({
      importing: false,
      person: person({
        phone: '123',
        first_name: 'Anna',
        last_name: 'Leeds',
        job_title: 'Pilot',
        company: 'Air',
      }),
    });
  });

  it.each([
    ['the script has not loaded', undefined],
    ['LinkedIn refuses', { refuses: true }],
    ['nobody signs in', { signsIn: false }],
  ])('ends without a change when %s', async (_case, options) => {
    vi.useFakeTimers();
    const { button, toasts } = open();
    if (options) load(sdk(options));
    button!.click();
    await vi.advanceTimersByTimeAsync(5000);
    expect(screen).toMatchObject({ importing: false, person: person({ phone: '123' }) });
    expect(toasts).toEqual([]);
    vi.useRealTimers();
  });
});
