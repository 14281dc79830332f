import { model } from '@app/data/models/model';
import type { EventRecord } from '@app/data/record';

export type ModuleType =
  | 'agenda'
  | 'challenge'
  | 'companies'
  | 'directlink'
  | 'document'
  | 'feed'
  | 'html'
  | 'iframe'
  | 'infobooth'
  | 'livepolling'
  | 'livestream'
  | 'map'
  | 'people'
  | 'portal'
  | 'qanda'
  | 'socialmedia'
  | 'survey'
  | 'widget';

/** A part of an event that its menu can lead to. */
export interface ModuleRecord extends EventRecord {
  id: number;
  name: string;
  type: ModuleType;
  order: number;
  is_visible: boolean;
  is_active: boolean;
  icon_toggle: 'none' | 'text' | 'img';
  icon_text: string;
  icon_img: string | null;
  allow_banner_ads: boolean;
}

export const Module = model<ModuleRecord>('Module', {
  path: 'apps/:app/modules/:id/',
  cache: 'module',
});
