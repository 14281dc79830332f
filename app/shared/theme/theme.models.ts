import type { EventRecord } from '@app/data/record';

export interface FontStyle {
  font_data: { url: string; font_family: string };
}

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
