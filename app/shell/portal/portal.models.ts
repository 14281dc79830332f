import type { IHttpPromise } from 'angular';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import { inject } from '@app/kit';

export interface PortalModuleRecord {
  /** The module's id. */
  id: number;
  title: string;
}

/** An event that a portal lists. */
export interface PortalAppRecord {
  id: number;
  module: number;
  /** The listed event's URL name. */
  related_app: string;
  featured: boolean;
  order: number;
  list_icon: string;
  banner: string;
  address: string;
  /** Rich text. */
  description: string;
  google_map_link: string;
  registration_link: string;
  hide_description: boolean;
}

export type PortalModule = Entity<PortalModuleRecord>;
export type PortalApp = Entity<PortalAppRecord>;

interface PortalAppCalls {
  queryByModule: ActionCall<PortalApp[]>;
  /** Has the server copy the portal's people into the listed event. */
  copyPeople(app: string, module: number, id: number): IHttpPromise<unknown>;
}

export const $txPortalModule = model<PortalModuleRecord>('$txPortalModule', {
  path: 'apps/:app/modules/:module/portal/',
  cache: 'portal',
  refuse: { create: 'Explicit PortalModule creation is not allowed!' },
});

export const $txPortalApps = model<PortalAppRecord, unknown, PortalAppCalls>('$txPortalApps', {
  path: 'apps/:app/portal-apps/:id/',
  cache: 'portalapp',
  actions: {
    queryByModule: { method: 'GET', path: 'apps/:app/modules/:module/portal/apps/', isList: true },
  },
  parse(entry) {
    // The event may come as its whole record.
    const event = entry.related_app as string | { url_name: string } | null;
    if (event && typeof event === 'object') entry.related_app = event.url_name;
  },
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    const path = 'apps/:app/modules/:module/portal/apps/:id/copy-people/';
    return {
      copyPeople: (app, module, id) => $http.post(api.url(path, { app, module, id }), undefined),
    };
  },
});
