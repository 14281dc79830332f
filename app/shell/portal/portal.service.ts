import { Injectable, inject } from '@angular/core';
import { BehaviorSubject } from 'rxjs';
import { StorageService } from '@app/data/storage/storage.service';
import { PolyfillService, publish } from '@app/kit';
import type { PortalAppRecord } from './portal.models';
import { PortalRoutes } from './portal.routes';

declare module '@app/kit' {
  interface Services {
    portalService: PortalService;
  }
}

/** The way back from an event to the portal that it was entered from. */
export interface PortalReturn {
  /** The entered event's URL name. */
  target: string;
  /** The URL name of the portal's own event. */
  portal: string;
  portal_name: string;
}

type Entry = Pick<PortalAppRecord, 'id' | 'module' | 'related_app' | 'hide_description'>;

const PORTAL_RETURN = 'portal-return';

/** Leads from a portal into its events and back. */
@Injectable({ providedIn: 'root' })
export class PortalService {
  private readonly polyfills = inject(PolyfillService);
  private readonly storage = inject(StorageService);
  private readonly $state = this.polyfills.get('$state');

  /** The way back that is stored, or false. */
  readonly observer = new BehaviorSubject<PortalReturn | false>(this.getPortalCookie());

  constructor() {
    // After a reload the event on show is known only once it is entered.
    this.polyfills.get('$transitions').onSuccess({}, () => {
      const wayBack = this.getPortalCookie();
      if (wayBack && !this.observer.value) this.observer.next(wayBack);
    });
  }

  setPortalCookie(wayBack: PortalReturn): void {
    this.storage.put(PORTAL_RETURN, wayBack);
    this.observer.next(wayBack);
  }

  /** The way back from the event on show. */
  getPortalCookie(): PortalReturn | false {
    const wayBack = this.storage.get<PortalReturn>(PORTAL_RETURN);
    return wayBack?.target === this.$state.params['appUrl'] && wayBack ? wayBack : false;
  }

  onClickPortalReturn(): void {
    const wayBack = this.storage.get<PortalReturn>(PORTAL_RETURN);
    if (!wayBack) return;
    void this.$state.go('app', { appUrl: wayBack.portal });
    this.storage.clear(PORTAL_RETURN);
    this.observer.next(false);
  }

  /** Enters an event. An entry may want its description read first. */
  goToPortalApp(entry: Entry | string, portal: string, portal_name: string): void {
    const isOnInfo = this.$state.current.name === PortalRoutes.PORTAL_APP_INFO;
    if (typeof entry !== 'string' && entry.hide_description && !isOnInfo) {
      const { id: appId, module: moduleId } = entry;
      void this.$state.go(PortalRoutes.PORTAL_APP_INFO, { appId, moduleId });
      return;
    }
    const target = typeof entry === 'string' ? entry : entry.related_app;
    this.setPortalCookie({ target, portal, portal_name });
    this.goToPortalState(target);
  }

  goToPortalState(appUrl: string): void {
    void this.$state.go('app', { appUrl }, { reload: true });
  }
}

publish('portalService', PortalService);
