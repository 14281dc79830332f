import type { AppRecord } from '@app/data/app/app.models';
import type { ResourceCache } from '@app/data/cache/resource-cache';
import { model } from '@app/data/models/model';
import type { FontStyle } from '@app/data/app/font-style';
import type { EventRecord } from '@app/data/record';

export interface AppThemeRecord extends EventRecord {
  id: number;
  primary_color: string | null;
  accent_color: string | null;
  background_color: string | null;
  warn_color: string | null;
  /** May come as JSON text. */
  font_style: FontStyle[] | string | null;
  icon_image: string | null;
  app_css: string | null;
  banner_image: string | null;
  background_image: string | null;
}

export interface FontFileRecord {
  id: number;
  font_file: string;
}

interface ThemeMethods {
  getPrimaryColor(): string | null;
  getAccentColor(): string | null;
  getBackgroundColor(): string | null;
  getWarnColor(): string | null;
}

interface ThemeCalls {
  /** The event's theme: a record of its own, or one that came inside the event's. */
  of(app: Pick<AppRecord, 'id' | 'url_name' | 'theme'>): AppThemeRecord | undefined;
}

export const AppTheme = model<AppThemeRecord, ThemeMethods, ThemeCalls>('AppTheme', {
  path: 'apps/:app/theme/',
  cache: 'apptheme',
  id: 'app',
  events: ['create', 'update'],
  refuse: { create: 'No id for app found' },
  methods: () => ({
    getPrimaryColor() {
      return this.primary_color;
    },
    getAccentColor() {
      return this.accent_color;
    },
    getBackgroundColor() {
      return this.background_color;
    },
    getWarnColor() {
      return this.warn_color;
    },
  }),
  statics({ cache }) {
    keepOneOfEach(cache);
    return {
      of({ id, url_name, theme }) {
        const inside = theme && typeof theme === 'object' ? theme : undefined;
        return cache.single(url_name) ?? cache.single(id) ?? inside;
      },
    };
  },
});

/**
 * A theme names its event by number or by URL name, which is also its key here: the latest record takes
 * the place of one in the other form.
 */
function keepOneOfEach<T extends AppThemeRecord>(cache: ResourceCache<T>): void {
  const push = cache.push.bind(cache);
  cache.push = (raw, block) => {
    const ids = [raw].flat().map((theme) => (theme as AppThemeRecord).id);
    for (const former of Object.values(cache.getData(block))) {
      if (ids.includes(former.id)) cache.remove(former.app, block);
    }
    return push(raw, block);
  };
}

export const $txFontFile = model<FontFileRecord>('$txFontFile', {
  path: 'apps/:app/font-files/:id/',
  cache: 'font-file',
  messages: false,
});
