import type { Transition } from '@uirouter/angularjs';
import { app, module } from '@demo/records';
import { inject, type Type } from '@app/kit';
import '@app/data/cache/offline-store';
import '@app/data/cache/resource-caches';
import '@app/data/identity';
import type { LoginRecord } from '@app/data/identity/login-record';
import { App } from '@app/data/app/app.models';
import { ContextService } from '@app/data/storage/context.service';
import '@app/features/account/login/login.routes';
import { network } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { Module } from '../modules/modules.models';
import { AuthGuard } from '../sso/auth.guard';
import {
  AppHomepageResolver,
  ModuleParentProtectionResolver,
  ModuleRedirectorResolver,
  NoAppGuard,
} from './guards';
import type { Resolver } from './resolver';

const guards: Record<string, Type<Resolver>> = {
  AppHomepageResolver,
  AuthGuard,
  ModuleParentProtectionResolver,
  ModuleRedirectorResolver,
  NoAppGuard,
};

/** "app.modules demo 12" is the state of that name in the event "demo", for the module 12. */
const place = (text: string) => {
  const [name = '', appUrl, id] = text.split(' ');
  const data = { userOnly: name.startsWith('app.user') };
  return { data, name, params: { ...(appUrl && { appUrl }), ...(id && { id }) } };
};

/** The way from one place to another, as the router tells of it. Where a guard leads comes back as a text. */
function way(from: string, to: string): Transition {
  const ends = { from: place(from), to: place(to) };
  const target = (name: string, params: object) =>
    [name, ...Object.values(params).filter(Boolean)].join(' ');
  const href = ({ name }: { name: string }) => `/${name}`;
  const transition = {
    from: () => ends.from,
    to: () => ends.to,
    params: (end: 'from' | 'to' = 'to') => ends[end].params,
    options: () => ({}),
    originalTransition: () => transition,
    retained: () => (ends.from.params.appUrl === ends.to.params.appUrl ? [{ name: 'app' }] : []),
    injector: () => ({
      get: () => (ends.to.params.appUrl === 'gone' ? undefined : ends.to.params.appUrl),
    }),
    router: { stateService: { href, target } },
  } as unknown as Transition;
  return transition;
}

describe('the guards of a way to another screen', () => {
  function page(signedIn: boolean, onShow?: string) {
    const context = new ContextService();
    const layer = olderLayer({
      fakes: {
        ...network({}).fakes,
        $txRealtime: { on: () => [] },
        $$angularInjector: { get: () => context },
        $log: { info: () => undefined },
      },
    });
    if (onShow) context.setKey('app', onShow);
    const token = layer.get('$txAuthToken');
    token.clear();
    if (signedIn) token.setData({ token: 't', user: { id: 1 } } as LoginRecord);
    const rules = { privacy: 'public', toggle_passcode: false, homepage: 10 } as const;
    layer.run(() => {
      inject(App).cache.push([
        app({ ...rules, url_name: 'demo' }),
        app({ ...rules, url_name: 'empty', homepage: undefined }),
        app({ ...rules, url_name: 'changed', homepage: 99 }),
        app({ ...rules, url_name: 'members', privacy: 'private' }),
        app({ ...rules, url_name: 'left', privacy: 'private' }),
        app({ ...rules, url_name: 'workshop', toggle_passcode: true }),
      ]);
      inject(Module).cache.push([
        module({ id: 10 }),
        module({ id: 12, type: 'challenge' }),
        module({ id: 14, type: 'directlink' }),
        module({ id: 20, app: 'changed', type: 'directlink' }),
        module({ id: 21, app: 'changed', is_visible: false }),
        module({ id: 24, app: 'changed', order: 0, is_active: false }),
        module({ id: 22, app: 'changed' }),
        module({ id: 23, app: 'left', order: 1 }),
      ]);
    });
    return layer;
  }

  beforeEach(() => void vi.spyOn(console, 'log').mockReturnValue());
  afterEach(() => void vi.restoreAllMocks());

  it.each([
    // What could not be loaded.
    ['NoAppGuard', '', 'app demo', undefined],
    ['NoAppGuard', '', 'app gone', 'noapp gone'],
    ['NoAppGuard', '', 'app.session gone', 'noapp gone /app.session'],
    ['NoAppGuard', '', 'noapp gone', undefined],
    ['NoAppGuard', '', 'container', undefined],
    // An event's bare address.
    ['AppHomepageResolver', '', 'app demo', 'app.modules demo 10'],
    ['AppHomepageResolver', '', 'app changed', 'app.modules changed 22'],
    ['AppHomepageResolver', '', 'app empty', undefined],
    ['AppHomepageResolver', 'app.login empty', 'app empty', 'app empty'],
    ['AppHomepageResolver', '', 'app left', undefined],
    ['AppHomepageResolver', 'app demo', 'app.chats demo', undefined],
    // A module's address.
    ['ModuleRedirectorResolver', '', 'app.modules demo 12', 'app.modules.challenge demo 12'],
    ['ModuleRedirectorResolver', '', 'app.modules.challenge demo 12', undefined],
    ['ModuleRedirectorResolver', '', 'app.modules.challenge.list demo 12', undefined],
    ['ModuleRedirectorResolver', '', 'app.modules.map demo 12', 'app.modules.challenge demo 12'],
    ['ModuleRedirectorResolver', '', 'app.modules demo 14', 'app demo'],
    ['ModuleRedirectorResolver', '', 'app.modules demo 99', 'app demo'],
    ['ModuleRedirectorResolver', '', 'app.modules.map demo nonsense', 'app demo'],
    ['ModuleRedirectorResolver', '', 'app.modules members 12', 'app.modules members 12'],
    // The module on show stays.
    ['ModuleParentProtectionResolver', 'app.modules.map demo 12', 'app.modules demo 12', false],
    ['ModuleParentProtectionResolver', 'app.modules.map demo 12', 'app.modules demo 13', undefined],
    [
      'ModuleParentProtectionResolver',
      'app.modules.map demo 12',
      'app.modules empty 12',
      undefined,
    ],
    ['ModuleParentProtectionResolver', 'app.modules.map demo 12', 'app.map demo 12', undefined],
    ['ModuleParentProtectionResolver', 'app.map demo 12', 'app.modules demo 12', undefined],
    // Who may see an event.
    ['AuthGuard', '', 'app.modules demo 12', undefined],
    ['AuthGuard', '', 'app members', 'app.login members'],
    ['AuthGuard', '', 'app.modules members 12', 'app.login members /app.modules'],
    ['AuthGuard', '', 'app.user.profile demo', 'app.login demo /app.user.profile'],
    ['AuthGuard', '', 'app.login members', undefined],
    ['AuthGuard', '', 'app.reset-password members', undefined],
    ['AuthGuard', '', 'app.chats workshop', 'app.login workshop /app.chats'],
    ['AuthGuard', '', 'noapp workshop', undefined],
    ['AuthGuard', '', 'container', undefined],
  ])('%s from "%s" to "%s": %s', async (guard, from, to, verdict) => {
    const { run } = page(false, place(to).params.appUrl);
    expect(await run(() => inject(guards[guard]!)).resolve(way(from, to))).toBe(verdict);
  });

  it.each([
    ['AuthGuard lets members in', true, 'members', 'AuthGuard', 'app.chats members'],
    ['AuthGuard leaves an event that loads too late', false, 'demo', 'AuthGuard', 'app members'],
    ['so does AppHomepageResolver', false, 'empty', 'AppHomepageResolver', 'app demo'],
  ])('%s', async (_name, signedIn, onShow, guard, to) => {
    const { run } = page(signedIn, onShow);
    expect(await run(() => inject(guards[guard]!)).resolve(way('', to))).toBeUndefined();
  });
});
