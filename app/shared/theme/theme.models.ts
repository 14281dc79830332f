import { model } from '@app/data/models/model';
import type { FontStyle } from '@app/data/app/font-style';
import type { EventRecord } from '@app/data/record';

export interface AppThemeRecord extends EventRecord {
  id: number;
  primary_color: string;
  accent_color: string;
  background_color: string;
  warn_color: string;
  /** May come as JSON text. */
  font_style: FontStyle[] | string | null;
  icon_image: string | null;
  app_css: string | null;
  banner_image: string | null;
  background_image: string | null;
}

export interface FontFileRecord extends EventRecord {
  id: number;
  font_file: string;
}

export const AppTheme = model<AppThemeRecord>('AppTheme', {
  path: 'apps/:app/theme/',
  cache: 'apptheme',
  id: 'app',
  events: ['create', 'update'],
  refuse: { create: 'No id for app found' },
});

export const $txFontFile = model<FontFileRecord>('$txFontFile', {
  path: 'apps/:app/font-files/:id/',
  cache: 'font-file',
  messages: false,
});
