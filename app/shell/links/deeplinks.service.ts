import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { App, AppRecord } from '@app/data/app/app.models';
import { ClientAppApiService } from '@app/data/app/client-app-api.service';
import { native, type DeeplinkMatch } from '@app/data/device/native';
import { followOpenedLinks } from '@app/data/device/opened-links';
import { parseAddress } from '@app/data/requests/addresses';
import { intoPage, PolyfillService, publish } from '@app/kit';
import { ContainerService } from '@app/shell/container/container.service';
import { PortalService } from '@app/shell/portal/portal.service';
import { isOnHost } from './link-address';
import { RecordScreens, type RecordScreen } from './record-screens';
import { UrlHandlerService } from './url-handler.service';
import { UrlUtilityService } from './url-utility.service';

declare module '@app/kit' {
  interface Services {
    deeplinksService: DeeplinksService;
  }
}

/** The paths of links that a phone hands to this app. */
export const DeeplinksActions = {
  OpenSession: '/open-session',
  OpenModule: '/open-module',
  OpenInfopage: '/open-infopage',
  OpenCompany: '/open-company',
  OpenMap: '/open-map',
  OpenProfile: '/open-profile',
  OpenSurvey: '/open-survey',
  OpenDocument: '/open-document',
  OpenQanda: '/open-qanda',
  OpenPoll: '/open-poll',
} as const;

type DeeplinkPath = (typeof DeeplinksActions)[keyof typeof DeeplinksActions];

const screens: Record<Exclude<DeeplinkPath, '/open-document'>, RecordScreen> = {
  '/open-session': RecordScreens.session,
  '/open-module': RecordScreens.module,
  '/open-infopage': RecordScreens.infobooth,
  '/open-company': RecordScreens.company,
  '/open-map': RecordScreens.map,
  '/open-profile': RecordScreens.person,
  '/open-survey': RecordScreens.survey,
  '/open-qanda': RecordScreens.qanda,
  '/open-poll': RecordScreens.livePoll,
};

/** A link that waits for its reader to sign in. */
export interface DeeplinkParams {
  deeplinkPath: DeeplinkPath;
  deeplinkId: string;
  /** The event that was on show when the link came. */
  portalApp: string;
  /** Its name when the link leads to another event. */
  portalName: string | null;
  appUrl: string;
}

/** Opens the screens that links from outside the phone's app name. */
@Injectable({ providedIn: 'root' })
export class DeeplinksService {
  /** The login screen follows it after sign-in, and then sets it to null. */
  deeplinkParams: DeeplinkParams | null = null;

  private readonly api = inject(ClientAppApiService);
  private readonly links = inject(UrlUtilityService);
  private readonly polyfills = inject(PolyfillService);
  private readonly portals = inject(PortalService);
  private app?: App;
  private isListening = false;

  /** Follows links from now on, out of the event on show if there is one. */
  setUpRoutes(app?: App): void {
    this.app = app;
    if (app) this.remember(app);
    // The plugin keeps every handler, so it gets one for the whole run.
    if (this.isListening) return;
    this.isListening = true;
    const paths = Object.fromEntries(Object.values(DeeplinksActions).map((path) => [path, path]));
    const open = intoPage((link: string) => this.open(link));
    native().deeplinks?.route(
      paths,
      intoPage(({ $route, $args }) => void this.follow($route as DeeplinkPath, $args)),
      ({ $link }) => open($link.url),
    );
    followOpenedLinks(open);
  }

  goToDeeplink(path: DeeplinkPath, id: string, appUrl: string, location?: 'replace'): void {
    if (path === DeeplinksActions.OpenDocument) {
      void this.openDocument(id, appUrl);
      return;
    }
    const [state, param] = screens[path];
    // A map keeps the pins that the address names.
    const inherit = path === DeeplinksActions.OpenMap;
    void this.polyfills
      .get('$state')
      .go(state, { appUrl, [param]: id }, { inherit, ...(location && { location }) });
  }

  isNotLoggedIn(app: Pick<AppRecord, 'privacy'>, isAuthenticated: boolean): boolean {
    return app.privacy === 'private' && !isAuthenticated;
  }

  getApp(urlName: string): Promise<AppRecord> {
    return firstValueFrom(this.api.getApp(urlName));
  }

  isChildPortalApp(target: string, current: string): boolean {
    return target !== current;
  }

  /** Whoever came by a link has typed no code: the build for all events opens this one again all the same. */
  private remember({ url_name }: App): void {
    const container = this.polyfills.getByClass(ContainerService);
    if (container.isContainerApp() && !container.getApp()) container.setApp(url_name);
  }

  /** "app.tarvix.demo://open-session?id=11&targetAppUrl=demo", or any address of the page. */
  private open(link: string): void {
    const url = parseAddress(link);
    const isOwn = url?.protocol === `${native().appInfo?.identifier?.toLowerCase()}:`;
    // An iPhone hands back here what none of its apps opens, as a telephone number on a tablet.
    if (!url || !(isOwn || isOnHost(link, CONFIG.TXEVENTAPP_URL))) return;
    const place = isOwn ? `/${url.host}${url.pathname}` : url.pathname;
    const path = place.replace(/^\/+|\/+$/g, '');
    const known = Object.values(DeeplinksActions).find((action) => action === `/${path}`);
    if (known) void this.follow(known, Object.fromEntries(url.searchParams));
    else if (path.startsWith('open-')) console.error('No screen for this link', path);
    else if (path) this.polyfills.getByClass(UrlHandlerService).goTo(`/${path}${url.search}`);
  }

  private async openDocument(id: string, app: string): Promise<void> {
    try {
      this.links.openUrl(await this.polyfills.get('$txDocument').findUrl(app, id));
    } catch (failure) {
      this.polyfills.get('$txFailures').tell(failure);
    }
  }

  private async follow(path: DeeplinkPath, values: DeeplinkMatch['$args']): Promise<void> {
    const { id = '', targetAppUrl } = values;
    console.info('Deeplink match: %o', { path, id, targetAppUrl });
    const isAuthenticated = this.polyfills.get('$txAuthToken').isAuthenticated();
    let target: AppRecord;
    try {
      if (!targetAppUrl) throw new Error('The link names no event.');
      target = await this.getApp(targetAppUrl);
    } catch (error) {
      console.error(error);
      return;
    }
    // An open dialog belongs to the screen that the link leaves.
    this.polyfills.get('$txDialog').closeOpenDialog();
    // Where no event is on show there is none to come back to.
    const { url_name: current, name } = this.app ?? { url_name: targetAppUrl, name: '' };
    const isElsewhere = this.isChildPortalApp(targetAppUrl, current);
    const access = this.polyfills.get('$txAuthAccess');
    // Screens ask for the rest themselves.
    const isClosed =
      path === DeeplinksActions.OpenDocument &&
      (access.isLoginRequired(target) || access.isPasscodeRequired(target));
    if (isClosed || this.isNotLoggedIn(target, isAuthenticated)) {
      this.deeplinkParams = {
        deeplinkPath: path,
        deeplinkId: id,
        portalApp: current,
        portalName: isElsewhere ? name : null,
        appUrl: targetAppUrl,
      };
      if (isElsewhere) {
        this.portals.goToPortalApp(targetAppUrl, current, name);
        return;
      }
      // The event's login opens it. That is on show, unless there is no event at all.
      if (path === DeeplinksActions.OpenDocument) {
        if (!this.app) this.portals.goToPortalState(targetAppUrl);
        return;
      }
    } else if (isElsewhere) {
      this.portals.setPortalCookie({ target: targetAppUrl, portal: current, portal_name: name });
    }
    this.goToDeeplink(path, id, targetAppUrl);
  }
}

publish('deeplinksService', DeeplinksService);
