import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export interface PortalModuleRecord extends EventRecord {
  /** The module's id. */
  id: number;
  module: number;
  title: string;
}

/** An event that a portal lists. */
export interface PortalAppRecord extends EventRecord {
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

export const $txPortalModule = model<PortalModuleRecord>('$txPortalModule', {
  path: 'apps/:app/modules/:module/portal/',
  cache: 'portal',
  refuse: { create: 'Explicit PortalModule creation is not allowed!' },
});

export const $txPortalApps = model<PortalAppRecord>('$txPortalApps', {
  path: 'apps/:app/portal-apps/:id/',
  cache: 'portalapp',
});
