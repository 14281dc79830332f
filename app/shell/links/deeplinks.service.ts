import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import type { App, AppRecord } from '@app/data/app/app.models';
import { ClientAppApiService } from '@app/data/app/client-app-api.service';
import { native, type DeeplinkMatch } from '@app/data/device/native';
import { intoPage, PolyfillService, publish } from '@app/kit';
import { PortalService } from '@app/shell/portal/portal.service';
import { RecordScreens, type RecordScreen } from './record-screens';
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
  /** The event on show. The plugin keeps every handler, so it gets one for the whole run. */
  private app?: App;

  setUpRoutes(app: App): void {
    const isListening = !!this.app;
    this.app = app;
    if (isListening) return;
    const paths = Object.fromEntries(Object.values(DeeplinksActions).map((path) => [path, path]));
    native().deeplinks?.route(
      paths,
      intoPage((match) => void this.follow(match)),
      intoPage((match) => console.error('No screen for this link', match.$link.path)),
    );
  }

  goToDeeplink(path: DeeplinkPath, id: string, appUrl: string): void {
    if (path === DeeplinksActions.OpenDocument) {
      this.links.openUrl(this.polyfills.get('$txDocument').cache.single(id)?.getUrl());
      return;
    }
    const [state, param] = screens[path];
    // A map keeps the pins that the address names.
    const inherit = path === DeeplinksActions.OpenMap;
    void this.polyfills.get('$state').go(state, { appUrl, [param]: id }, { inherit });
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

  private async follow(match: DeeplinkMatch): Promise<void> {
    console.info('Deeplink match: %o', match);
    const { url_name: current, name } = this.app!;
    const { id = '', targetAppUrl } = match.$args;
    const path = match.$route as DeeplinkPath;
    const isAuthenticated = this.polyfills.get('$txAuthToken').isAuthenticated();
    let target: AppRecord;
    try {
      if (!targetAppUrl) throw new Error('The link names no event.');
      target = await this.getApp(targetAppUrl);
    } catch (error) {
      console.error(error);
      return;
    }
    const isElsewhere = this.isChildPortalApp(targetAppUrl, current);
    if (this.isNotLoggedIn(target, isAuthenticated)) {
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
    } else if (isElsewhere) {
      this.portals.setPortalCookie({ target: targetAppUrl, portal: current, portal_name: name });
    }
    this.goToDeeplink(path, id, targetAppUrl);
  }
}

publish('deeplinksService', DeeplinksService);
