/*
 * Builds the event itself and the records of its shell: theme, languages, modules, widgets,
 * actions and portal. The defaults form one small event: the app names home page 10 and theme 3,
 * which are the ids that module() and theme() give. Below that, a widget's column names its row
 * and the row names module 10. Nothing checks these links, so a caller who changes an id has to
 * change it wherever another record refers to it.
 */
import type {
  AppImageRecord,
  AppLimitationsRecord,
  AppRecord,
  FontConfigRecord,
} from '@app/data/app/app.models';
import type { AppLanguageRecord } from '@app/shared/languages/languages.models';
import type { AppThemeRecord, FontFileRecord } from '@app/shared/theme/theme.models';
import type { ActionRecord, ObserverRecord } from '@app/shell/actions/actions.models';
import type { BannerAdRecord } from '@app/shell/banner-ads/banner-ads.models';
import type { DirectlinkModuleRecord } from '@app/shell/directlink/directlink.models';
import type { HtmlModuleRecord } from '@app/shell/html/html.models';
import type { IframeModuleRecord } from '@app/shell/iframe/iframe.models';
import type { ModuleRecord } from '@app/shell/modules/modules.models';
import type { PortalAppRecord, PortalModuleRecord } from '@app/shell/portal/portal.models';
import type {
  WidgetColumnRecord,
  WidgetModuleRecord,
  WidgetRowRecord,
} from '@app/shell/widget/widget.models';

/**
 * Lasts from 4 to 6 May, so that the records dated 5 May fall inside it. Its `url_name` is the
 * "demo" that other records carry in `app`. `language` must be the code of an entry in
 * `languages`; the default list holds just "en".
 */
export function app(given: Partial<AppRecord> = {}): AppRecord {
  return {
    id: 1,
    url_name: 'demo',
    name: 'Demo Conference',
    start: '2027-05-04T08:00:00Z',
    end: '2027-05-06T17:00:00Z',
    timezone: 'Europe/London',
    locale: 'en',
    twenty_four_hour_time: true,
    privacy: 'public',
    toggle_passcode: false,
    email_validation: false,
    language: 'en',
    languages: [language()],
    homepage: 10,
    theme: 3,
    font_config: null,
    custom_domains: null,
    can_chat: true,
    meetings_enabled: true,
    allow_universal_search: true,
    os_app: null,
    linkedin_api_key: '',
    ...given,
  };
}

export function theme(given: Partial<AppThemeRecord> = {}): AppThemeRecord {
  return {
    app: 'demo',
    id: 3,
    primary_color: '#3366CC',
    accent_color: '#FFC107',
    background_color: '#FFFFFF',
    warn_color: '#B00020',
    font_style: [],
    icon_image: null,
    app_css: null,
    banner_image: null,
    background_image: null,
    ...given,
  };
}

export function limitations(given: Partial<AppLimitationsRecord> = {}): AppLimitationsRecord {
  return { app: 'demo', id: 1, whitelabelled: false, chat: true, ...given };
}

export function language(given: Partial<AppLanguageRecord> = {}): AppLanguageRecord {
  return { id: 1, language_code: 'en', title: 'English', ...given };
}

/**
 * All three fields hold the same path. Giving `image` alone leaves `url` and `image_url` at the
 * old picture.
 */
export function image(given: Partial<AppImageRecord> = {}): AppImageRecord {
  const picture = '/img/picture.png';
  return { id: 9, image: picture, url: picture, image_url: picture, ...given };
}

export function fontFile(given: Partial<FontFileRecord> = {}): FontFileRecord {
  return { id: 1, font_file: '/files/nunito.woff2', ...given };
}

export function fontConfig(given: Partial<FontConfigRecord> = {}): FontConfigRecord {
  return { id: 1, font_family: 'Demo', font_custom_files: [], ...given };
}

/**
 * Is the home page by default. To stand for another module it needs that module's number and type:
 * `module({ id: 13 })` shares its number with htmlModule(), but its type stays "widget" until that
 * is given as well.
 */
export function module(given: Partial<ModuleRecord> = {}): ModuleRecord {
  return {
    app: 'demo',
    id: 10,
    name: 'Home',
    type: 'widget',
    order: 1,
    is_visible: true,
    is_active: true,
    icon_toggle: 'text',
    icon_text: 'home',
    icon_img: null,
    allow_banner_ads: true,
    ...given,
  };
}

export function widgetModule(given: Partial<WidgetModuleRecord> = {}): WidgetModuleRecord {
  return { id: 5, module: 10, ...given };
}

/**
 * `widget` holds 10, the `module` of widgetModule(), and not that record's own id, 5.
 */
export function widgetRow(given: Partial<WidgetRowRecord> = {}): WidgetRowRecord {
  return { uuid: 'r-1', widget: 10, order: 1, height: 40, ...given };
}

/**
 * Belongs to the default row by its uuid, "r-1". A second column needs its own `uuid` and `order`,
 * or it repeats those of the first.
 */
export function widgetColumn(given: Partial<WidgetColumnRecord> = {}): WidgetColumnRecord {
  return {
    uuid: 'c-1',
    row: 'r-1',
    order: 1,
    flex: 50,
    icon_toggle: 'img',
    icon_image: '/img/tile.png',
    overlay_text: 'Agenda',
    actions: [],
    ...given,
  };
}

/**
 * `value` is text even where it holds a number: "12" is the module of iframeModule().
 */
export function action(given: Partial<ActionRecord> = {}): ActionRecord {
  return { id: 1, action: 'OPEN_MODULE', value: '12', ...given };
}

/**
 * Ties an event to actions by their ids: the 1 in `actions` is action(), and "7" is the id of
 * poll(), written as text.
 */
export function observer(given: Partial<ObserverRecord> = {}): ObserverRecord {
  return { id: 1, event_type: 'POLL_RESPONSE', value: '7', actions: [1], ...given };
}

export function bannerAd(given: Partial<BannerAdRecord> = {}): BannerAdRecord {
  return {
    id: 1,
    image: '/img/ad.png',
    url: 'https://ad.test/',
    ...given,
  };
}

export function htmlModule(given: Partial<HtmlModuleRecord> = {}): HtmlModuleRecord {
  return { id: 3, module: 13, html: '<p>Hello</p>', ...given };
}

/**
 * A path without a host, so the frame loads from the same server as the page that resolves it.
 */
export function iframeModule(given: Partial<IframeModuleRecord> = {}): IframeModuleRecord {
  return { id: 4, module: 12, link: '/pages/hello.html', ...given };
}

export function directlinkModule(
  given: Partial<DirectlinkModuleRecord> = {},
): DirectlinkModuleRecord {
  return { id: 6, module: 14, actions: [], ...given };
}

/**
 * Has no `module` field: its own id, 30, is what portalApp() names in `module`.
 */
export function portalModule(given: Partial<PortalModuleRecord> = {}): PortalModuleRecord {
  return { id: 30, title: 'Our events', ...given };
}

/**
 * `related_app` is an event's `url_name`, not its number; the default leads to app().
 */
export function portalApp(given: Partial<PortalAppRecord> = {}): PortalAppRecord {
  return {
    id: 1,
    module: 30,
    related_app: 'demo',
    featured: false,
    order: 1,
    list_icon: '',
    banner: '',
    address: '',
    description: '',
    google_map_link: '',
    registration_link: '',
    hide_description: false,
    ...given,
  };
}
