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
  /** A name of the time-zone database; empty: the device's own zone. */
  timezone: string;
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

export interface FontConfigRecord extends EventRecord, FontConfig {
  id: number;
}

export interface AppImageRecord extends EventRecord {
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
