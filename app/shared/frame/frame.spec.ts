import { BehaviorSubject, of } from 'rxjs';
import { afterPicture, inject } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import type { ModuleRecord } from '@app/shell/modules/modules.models';
import type { PortalReturn } from '@app/shell/portal/portal.service';
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import { app, language, module, person } from '@demo/records';
import { SidebarLeftService, SidebarRightService } from './drawers/sidebars';
import './index';

const modules = new BehaviorSubject<ModuleRecord[]>([]);
let event: AppRecord;

shell({
  modules,
  getApp: () => event,
  getTheme: () => ({ banner_image: null }),
  getAppLimitations: () => undefined,
});

describe('the frame', () => {
  let isWide: boolean;
  let wayBack: false | PortalReturn;
  let signedIn: ReturnType<typeof person> | undefined;
  let enterState: () => void;
  const records: Record<string, object[]> = {};
  const params: Record<string, string> = {};
  const full = vi.fn();

  function render(element: string) {
    const withCache = (name: string) => ({ cache: { query: () => records[name] ?? [] } }) as never;
    const onCreate = (_to: object, hook: (transition: object) => void) => {
      enterState = () => hook({ entering: () => [{}], redirectedFrom: () => null });
      return () => undefined;
    };
    const layer = olderLayer({
      fakes: {
        $state: { params, go: vi.fn() } as never,
        $transitions: { onCreate: onCreate as never },
        $txAlertService: { getBadge: () => of(3) },
        $txAuthToken: { getPerson: () => signedIn as never, isAuthenticated: () => !!signedIn },
        $txBootstrapper: { full },
        $txNavigation: { canGoBack: () => false },
        $txToast: { notify: vi.fn() },
        portalService: { getPortalCookie: () => wayBack, onClickPortalReturn: vi.fn() },
        device: { isNative: () => false },
        $txTokenStorage: {},
        Session: withCache('session'),
        PollResponse: withCache('pollresponse'),
        $txMeetingsLocations: withCache('meeting-location'),
      },
    });
    for (const drawer of [SidebarLeftService, SidebarRightService]) {
      layer.run(() => inject(drawer)).isNeeded = true;
    }
    const page = layer.render(`<tx-app>${element}</tx-app>`);
    document.body.replaceChildren(page.host);
    return { ...layer, ...page };
  }

  /** The buttons of the bar come after the first frame. */
  async function renderBar() {
    const page = render('<tx-navbar></tx-navbar><tx-sidebar-left></tx-sidebar-left>');
    await new Promise<void>((resolve) => afterPicture(resolve));
    page.check();
    return page;
  }

  beforeEach(() => {
    isWide = false;
    wayBack = false;
    signedIn = undefined;
    event = app();
    modules.next([module({ id: 1, name: 'Home' }), module({ id: 2, name: 'Agenda' })]);
    vi.stubGlobal('CONFIG', { TARVIX_URL: 'maker.example' });
    vi.stubGlobal('matchMedia', () => Object.assign(new EventTarget(), { matches: isWide }));
  });

  it('lists what is visible, in its order, and marks what is on show', () => {
    modules.next([
      module({ id: 1, name: 'Last', order: 3 }),
      module({ id: 2, name: 'First', order: 1 }),
      module({ id: 3, name: 'Second', order: 1, is_active: false }),
      module({ id: 4, name: 'Hidden', is_visible: false }),
    ]);
    params['id'] = '2';
    wayBack = { target: 'demo', portal: 'all', portal_name: 'All events' };
    const { texts } = render('<tx-sidebar-left></tx-sidebar-left>');
    expect(texts('nav li')).toEqual(['First', 'Second', 'Last', 'Back to All events']);
    expect(texts('[aria-current=page]')).toEqual(['First']);
  });

  it('has a menu from the second module on, and else only the way back to a portal', async () => {
    const { texts, check } = await renderBar();
    const left = () => [texts('#navbar-left-button')[0], texts('nav').length];
    expect(left()).toEqual(['Expand Menu', 1]);
    modules.next([module({ id: 1 }), module({ id: 2, is_active: false })]);
    check();
    expect(left()).toEqual([undefined, 0]);
    wayBack = { target: 'demo', portal: 'all', portal_name: 'All events' };
    check();
    expect(left()).toEqual(['Back to All events', 0]);
  });

  it('opens the menu as a drawer, and closes it beside it and on the way to a screen', async () => {
    const { host } = await renderBar();
    const drawer = host.querySelector('dialog')!;
    for (const close of [() => drawer.click(), () => enterState()]) {
      host.querySelector<HTMLElement>('#navbar-left-button')!.click();
      expect(drawer.open).toBe(true);
      drawer.querySelector('nav')!.click();
      expect(drawer.open).toBe(true);
      close();
      expect(drawer.open).toBe(false);
    }
  });

  it('has the menu stand beside the content of a wide page', () => {
    isWide = true;
    const { host, texts } = render('<tx-sidebar-left></tx-sidebar-left>');
    expect([host.querySelector('dialog'), texts('nav li')]).toEqual([null, ['Home', 'Agenda']]);
  });

  it("shows the attendee's own screens as far as there is something on them, and closes with each choice", () => {
    const { host, texts, check } = render('<tx-sidebar-right></tx-sidebar-right>');
    const entries = () => {
      check();
      return texts('tx-sidebar-right-items li');
    };
    expect(entries()).toEqual(['Alerts', 'Login']);
    event = app({ languages: [language(), language()] });
    expect(entries()).toEqual(['Alerts', 'Change Language', 'Login']);

    event = app({ can_chat: false });
    signedIn = person({ id: 5 });
    records['pollresponse'] = [{ person: null }, { person: 6 }];
    expect(entries()).toEqual(['Alerts', 'My Profile', 'My Notes', 'Logout']);

    event = app();
    records['session'] = records['meeting-location'] = [{}];
    records['pollresponse'].push({ person: 5 });
    expect(entries()).toEqual([
      ...['Alerts', 'My Profile', 'My Schedule', 'My Notes', 'My Chats', 'My Meetings'],
      ...['My Surveys', 'Logout'],
    ]);

    const drawer = host.querySelector('dialog')!;
    drawer.showModal();
    host.querySelector<HTMLElement>('.tx-right-sidebar-notes')!.click();
    expect(drawer.open).toBe(false);
  });

  it('loads everything again, once at a time', async () => {
    let loaded!: () => void;
    full.mockReturnValue(new Promise<void>((resolve) => (loaded = resolve)));
    const { host, check, get } = render('<tx-sidebar-right></tx-sidebar-right>');
    const drawer = host.querySelector('dialog')!;
    drawer.showModal();
    const button = host.querySelector<HTMLButtonElement>('.tx-sidebar-right-refresh')!;
    button.click();
    check();
    button.click();
    expect([full.mock.calls, button.disabled]).toEqual([[['demo']], true]);
    loaded();
    await vi.waitFor(() => expect(drawer.open).toBe(false));
    check();
    expect(button.disabled).toBe(false);
    expect(vi.mocked(get('$txToast').notify).mock.calls.flat()).toEqual([
      'Updating App',
      'App successfully updated',
    ]);
  });
});
