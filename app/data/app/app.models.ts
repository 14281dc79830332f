import { inject } from '@app/kit';
import { model, type ActionCall, type Entity } from '@app/data/models/model';
import { readFontStyle } from './font-style';
import { AppRequests, appMethods, type AppCalls, type AppMethods } from './app-requests';
import { dates, type WithDates } from '@app/data/models/dates';
import type { AppLanguageRecord } from '@app/shared/languages/languages.models';
import type { AppThemeRecord } from '@app/shared/theme/theme.models';
import type { ModuleRecord } from '@app/shell/modules/modules.models';
import type { DateTimeText, EventRecord } from '../record';

/** An event. */
export interface AppRecord {
  id: number;
  url_name: string;
  name: string;
  start: DateTimeText;
  end: DateTimeText;
  /** A name of the time-zone database; none: the device's own zone. */
  timezone?: string;
  locale: string;
  twenty_four_hour_time: boolean;
  privacy: 'public' | 'private' | 'secure';
  toggle_passcode: boolean;
  email_validation: boolean;
  language: string;
  languages: AppLanguageRecord[];
  homepage: number | ModuleRecord;
  theme: number | AppThemeRecord;
  font_config: FontConfig | null;
  custom_domains: string | null;
  can_chat: boolean;
  meetings_enabled: boolean;
  allow_universal_search: boolean;
  /** The push service's id of an event that is built as an app of its own. */
  os_app: string | null;
  linkedin_api_key: string;
}

export interface FontConfig {
  font_family: string;
  font_custom_files: { font_file: string }[];
}

export interface FontConfigRecord extends FontConfig {
  id: number;
}

export interface AppImageRecord {
  id: number;
  image: string;
  url: string;
  image_url: string;
}

/** What an event may use. */
export interface AppLimitationsRecord extends EventRecord {
  id: number;
  [flag: string]: boolean | number | string;
}

interface ImageMethods {
  /** The picture's address, in one of the sizes that the server keeps. */
  getUrl(size?: string): string;
}

interface ImageCalls {
  fromTempUrl: ActionCall<AppImageRecord>;
}

export const AppImage = model<AppImageRecord, ImageMethods, ImageCalls>('AppImage', {
  path: 'apps/:app/images/:id/',
  cache: 'appimage',
  actions: { fromTempUrl: { method: 'POST', path: 'apps/:app/images/from-temp-url/' } },
  methods: () => ({
    getUrl(size) {
      if (size) return (this as unknown as Record<string, string>)[`c_${size}`]!;
      return this.image || this.url;
    },
  }),
});

type SlimMethods = Pick<AppMethods, 'getUrl'>;

export const SlimApp = model<WithDates<AppRecord, 'start' | 'end'>, SlimMethods>('SlimApp', {
  path: 'slim-apps/:url_name/',
  cache: 'slim-apps',
  id: 'url_name',
  messages: 'app',
  parse: dates('start', 'end'),
  refuse: { save: 'Manipulation not allowed on Slim models' },
  methods: () => {
    const requests = inject(AppRequests);
    return {
      getUrl() {
        return requests.getUrl(this.url_name);
      },
    };
  },
});

export const $txAppLimitations = model<AppLimitationsRecord>('$txAppLimitations', {
  path: 'apps/:app/limitations/',
  cache: 'applimitations',
  id: 'app',
  events: ['create', 'update'],
  refuse: { create: 'No id for app limitations found' },
});

export const $txFontConfig = model<FontConfigRecord>('$txFontConfig', {
  path: 'apps/:app/font-config/',
  cache: 'font-config',
  messages: false,
  actions: { save: { method: 'PATCH' } },
});

/** An event as screens see it. */
export type App = Entity<WithDates<AppRecord, 'start' | 'end'>, AppMethods>;

export const App = model<WithDates<AppRecord, 'start' | 'end'>, AppMethods, AppCalls>('App', {
  path: 'apps/:url_name/',
  cache: 'app',
  id: 'url_name',
  actions: { create: { method: 'POST', path: 'apps/' } },
  parse(app) {
    dates('start', 'end')(app);
    const { theme } = app;
    if (theme && typeof theme === 'object') theme.font_style = readFontStyle(theme.font_style);
  },
  body: toWire,
  methods: appMethods,
  statics: () => inject(AppRequests),
});

/** The server takes related records by their id, and not the lists that it counts itself. */
function toWire(app: object): object {
  const record: Record<string, unknown> = { ...app };
  for (const related of ['theme', 'homepage']) {
    const value = record[related];
    if (value && typeof value === 'object') record[related] = (value as { id: unknown }).id;
  }
  delete record['widgets'];
  delete record['users'];
  if (record['notification_delegate'] === record['id']) delete record['notification_delegate'];
  return record;
}
