import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { ClientAppApiService } from '@app/data/app/client-app-api.service';
import type { App } from '@app/data/app/app.models';
import { environment } from '@app/data/environment/config';
import type { DeeplinkMatch } from '@app/data/device/native';
import { PolyfillService } from '@app/kit';
import { DeeplinksService, type DeeplinksActions } from './deeplinks.service';
import { UrlHandlerService } from './url-handler.service';

type Path = (typeof DeeplinksActions)[keyof typeof DeeplinksActions];

const WAY_BACK = 'portal-return';
const event = (url_name: string, name: string) => ({ url_name, name }) as App;

describe('a link from outside of the phone app', () => {
  let isAuthenticated: boolean;
  let went: unknown[][];
  let handlers: ((match: DeeplinkMatch) => void)[];
  /** Takes a link that none of the paths fits. */
  let open: (match: { $link: { url: string } }) => void;
  let links: DeeplinksService;

  /** The phone hands a link over, to everybody who asked for links. */
  async function arrives(path: Path, targetAppUrl?: string) {
    const match = { $route: path, $args: { id: '7', targetAppUrl }, $link: { url: path } };
    for (const handle of handlers) handle(match);
    await new Promise((resolve) => setTimeout(resolve));
  }

  beforeEach(() => {
    isAuthenticated = false;
    went = [];
    handlers = [];
    localStorage.clear();
    vi.spyOn(console, 'info').mockReturnValue();
    Object.assign(window, {
      IonicDeeplink: {
        route: (_paths: object, handle: () => void, others: typeof open) => {
          handlers.push(handle);
          open = others;
        },
      },
    });
    globalThis.CONFIG = environment;
    Object.assign(navigator, { appInfo: { identifier: 'app.tarvix.demo' } });
    const services = {
      $state: { params: {}, current: {}, go: (...target: unknown[]) => went.push(target) },
      $transitions: { onSuccess: () => undefined },
      $txDialog: { closeOpenDialog: () => undefined },
      $txAuthAccess: {
        isLoginRequired: () => false,
        isPasscodeRequired: (app: App) => app.toggle_passcode,
      },
      $txAuthToken: { isAuthenticated: () => isAuthenticated },
    };
    const getApp = (app: string) =>
      app === 'unknown'
        ? throwError(() => new Error('404'))
        : of({
            privacy: app === 'members' ? 'private' : 'public',
            toggle_passcode: app === 'workshop',
          });
    TestBed.configureTestingModule({
      providers: [
        {
          provide: PolyfillService,
          useValue: {
            get: (name: keyof typeof services) => services[name],
            getByClass: (type: unknown) =>
              type === UrlHandlerService
                ? { goTo: (address: string) => went.push([address]) }
                : { isContainerApp: () => false },
          },
        },
        { provide: ClientAppApiService, useValue: { getApp } },
      ],
    });
    links = TestBed.inject(DeeplinksService);
    links.setUpRoutes(event('first', 'First'));
    links.setUpRoutes(event('demo', 'Demo'));
  });

  it('opens its screen once, in the event that it names, with a way back', async () => {
    await arrives('/open-session', 'other');
    expect(went).toEqual([
      ['app.session', { appUrl: 'other', sessionId: '7' }, { inherit: false }],
    ]);
    expect(JSON.parse(localStorage[WAY_BACK])).toEqual({
      target: 'other',
      portal: 'demo',
      portal_name: 'Demo',
    });
  });

  it('keeps the pins of the map that is on show', async () => {
    await arrives('/open-map', 'demo');
    expect(went).toEqual([['app.map', { appUrl: 'demo', mapId: '7' }, { inherit: true }]]);
  });

  it('waits for the sign-in of a private event', async () => {
    await arrives('/open-poll', 'members');
    expect(went).toEqual([['app', { appUrl: 'members' }, { reload: true }]]);
    expect(links.deeplinkParams).toEqual({
      deeplinkPath: '/open-poll',
      deeplinkId: '7',
      portalApp: 'demo',
      portalName: 'Demo',
      appUrl: 'members',
    });
    links.setUpRoutes(event('members', 'Members'));
    await arrives('/open-profile', 'members');
    expect(went[1]).toEqual([
      'app.person',
      { appUrl: 'members', personId: '7' },
      { inherit: false },
    ]);
    expect(links.deeplinkParams).toMatchObject({ portalApp: 'members', portalName: null });
    // A document has no screen: its event's login is there already, or else has to open.
    await arrives('/open-document', 'members');
    expect(went).toHaveLength(2);
    links.setUpRoutes();
    await arrives('/open-document', 'members');
    expect(went[2]).toEqual(['app', { appUrl: 'members' }, { reload: true }]);
    // Nor does it ask for a passcode.
    await arrives('/open-document', 'workshop');
    expect(went[3]).toEqual(['app', { appUrl: 'workshop' }, { reload: true }]);
  });

  it.each([
    ['https://txevent.example/demo/session/11?a=1', [['/demo/session/11?a=1']]],
    ['https://txevent.example/demo/', [['/demo']]],
    ['app.tarvix.demo://demo/session/11', [['/demo/session/11']]],
    ['app.tarvix.demo://', []],
    ['tel:+441234', []],
    ['https://elsewhere.example/demo', []],
    ['app.tarvix.demo://open-bar?id=1', []],
  ])('opens the page at its address: %s', (url, expected) => {
    vi.spyOn(console, 'error').mockReturnValueOnce();
    open({ $link: { url } });
    expect(went).toEqual(expected);
    vi.mocked(console.error).mockRestore();
  });

  it('is dropped when its event cannot be read', async () => {
    const log = vi.spyOn(console, 'error').mockReturnValue();
    await arrives('/open-session', 'unknown');
    await arrives('/open-session');
    expect([went, log.mock.calls.length]).toEqual([[], 2]);
  });
});
