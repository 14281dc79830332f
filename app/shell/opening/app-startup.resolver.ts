import type { Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { BootstrapperService } from '@app/data/loading/bootstrapper.service';
import { OfflineDataResolver } from '@app/data/loading/offline-data.resolver';
import { inTime, wait } from '@app/data/loading/wait';
import { loggable } from '@app/data/requests/request-line';
import type { Resolver } from '../routing/resolver';
import { homepageId } from '../modules/module.service';
import { Module } from '../modules/modules.models';
import { AppRoutes, ModulesRoutes } from '../routing/routes';
import { askWithRetry } from '../splash/splash-notice';
import { SsoResolver } from '../sso/sso.resolver';
import { EventOnShow } from './event-on-show';

const ATTEMPTS = 5;
const PAUSE = 1000;
/** How long an event that the device already holds waits for newer records before it shows. */
const PATIENCE_WHEN_CACHED = 400;
/** How long an event waits for the module that was asked for: that one may have been deleted. */
const PATIENCE_FOR_MODULE = 12_000;
/** A sign-on that gets no answer must not keep the event closed. */
const LONGEST_SIGN_ON = 10_000;
const LONGEST_REFRESH = 3000;

const aborted = (signal: AbortSignal) =>
  new Promise<undefined>((resolve) => signal.addEventListener('abort', () => resolve(undefined)));

interface Start {
  appUrl: string;
  opened: Promise<string | undefined>;
}

/**
 * Makes an event usable: its services, its records from the device, a sign-on token that came with the
 * address, a fresh login and the newest records. Gives the event's URL name, or that of the site's own event where
 * the server knows no such one, or nothing when it cannot be loaded; the guards then lead on, or say so.
 */
@Injectable()
export class AppStartupResolver implements Resolver<Promise<string | undefined>> {
  private readonly App = inject(App);
  private readonly bootstrap = inject(BootstrapResolver);
  private readonly event = inject(EventOnShow);
  private readonly offlineData = inject(OfflineDataResolver);
  private readonly realtime = inject('$txRealtime');
  private readonly signOn = inject(SsoResolver);
  private readonly splash = inject('$txSplashscreen');

  /** By the first transition of a chain: a redirect goes on with the event that has started already. */
  private readonly starts = new WeakMap<Transition, Start>();
  /** URL names for which the server has no event. */
  private readonly unknown = new Set<string>();

  isUnknown(appUrl: string): boolean {
    return this.unknown.has(appUrl);
  }

  resolve(transition: Transition): Promise<string | undefined> {
    const appUrl = transition.params()['appUrl'] as string;
    const first = transition.originalTransition();
    const known = this.starts.get(first);
    if (known?.appUrl === appUrl) return known.opened;
    const opened = this.start(transition, appUrl);
    this.starts.set(first, { appUrl, opened });
    return opened;
  }

  private async start(transition: Transition, appUrl: string): Promise<string | undefined> {
    // After a sign-in the login screen still stands, which could not say that the event does not come.
    if (!this.bootstrap.isHere(appUrl)) this.splash.show();
    this.unknown.delete(appUrl);
    for (let attempt = 1; attempt <= ATTEMPTS; attempt++) {
      const left = this.event.choose(appUrl);
      // Whoever goes elsewhere meanwhile must not find the router waiting for this event.
      const opened = await Promise.race([this.attempt(transition, appUrl), aborted(left)]);
      if (opened || left.aborted || this.isUnknown(appUrl)) return opened;
    }
    return undefined;
  }

  private async attempt(transition: Transition, appUrl: string): Promise<string | undefined> {
    try {
      await this.open(transition, appUrl);
      console.log('AppStartupResolver:resolve:end');
      return appUrl;
    } catch (error) {
      console.error(loggable(error));
      if ((error as { status?: number }).status !== 404) return wait(PAUSE);
      this.unknown.add(appUrl);
      return globalThis.APP === appUrl ? undefined : globalThis.APP;
    }
  }

  private async open(transition: Transition, appUrl: string): Promise<void> {
    this.realtime.register(appUrl);
    let hasCopy = false;
    // What the page holds already is newer than the device's copy, and on show while it starts again.
    if (!this.App.cache.getData(appUrl)[appUrl]) {
      try {
        await this.offlineData.resolve(transition);
        hasCopy = true;
      } catch (error) {
        // Without the device's copy the network still serves.
        console.error(loggable(error));
      }
    }
    await inTime(this.signOn.resolve(), LONGEST_SIGN_ON);
    // The module that is asked for may be newer than the device's copy.
    const canShow = () => this.bootstrap.isHere(appUrl, this.wantedModule(transition, appUrl));
    const loading = askWithRetry(() => this.bootstrap.load(appUrl, () => hasCopy && canShow()));
    const patience = canShow() ? PATIENCE_WHEN_CACHED : PATIENCE_FOR_MODULE;
    await (this.bootstrap.isHere(appUrl) ? inTime(loading, patience) : loading);
  }

  private wantedModule(transition: Transition, appUrl: string): unknown {
    const { name = '' } = transition.to();
    if (name === AppRoutes.APP) return homepageId(this.App.cache.getData(appUrl)[appUrl]);
    return name.startsWith(ModulesRoutes.APP_MODULE) ? transition.params()['id'] : undefined;
  }
}

/** Refreshes the login and reads the event's bundles; an event that the device holds opens without them. */
@Injectable()
export class BootstrapResolver {
  private readonly App = inject(App);
  private readonly Module = inject(Module);
  private readonly access = inject('$txAuthAccess');
  private readonly bootstrapper = inject(BootstrapperService);
  private readonly expiry = inject('$txAuthExpiryInterceptor');
  private readonly token = inject('$txAuthToken');

  /** Whether there is something to show: the wanted module or any other, or the login screen that comes first. */
  isHere(appUrl: string, wanted?: unknown): boolean {
    const app = this.App.cache.getData(appUrl)[appUrl];
    if (!app || this.access.isLoginRequired(app) || this.access.isPasscodeRequired(app)) {
      return !!app;
    }
    const modules = this.Module.cache.getData(appUrl);
    return wanted === undefined ? Object.keys(modules).length > 0 : !!modules[wanted as number];
  }

  /** `hasOlder`: whether older lists can show while the newer ones follow. */
  async load(appUrl: string, hasOlder: () => boolean): Promise<void> {
    const user = this.token.getUserID();
    // A refused login ends here, before the guards look; any other failure leaves it as it is.
    const login = this.token.isAuthenticated()
      ? inTime(
          this.expiry.refresh().catch(() => undefined),
          LONGEST_REFRESH,
        )
      : null;
    try {
      await this.bootstrapper.full(appUrl, hasOlder);
    } catch (error) {
      if (!this.isHere(appUrl)) {
        // The server has ended the login, and may let a visitor in.
        if (this.token.getUserID() !== user) return this.load(appUrl, hasOlder);
        throw error;
      }
    }
    await login;
  }
}
