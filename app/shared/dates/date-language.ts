import type { Locale } from 'date-fns';
import { enUS } from 'date-fns/locale/en-US';
import type { LanguageCode } from '../languages/languages';

/** The names of months and days, under the codes of the page's languages. */
const names: Record<Exclude<LanguageCode, 'en'>, () => Promise<Locale>> = {
  pt: async () => (await import('date-fns/locale/pt')).pt,
  ru: async () => (await import('date-fns/locale/ru')).ru,
  sv: async () => (await import('date-fns/locale/sv')).sv,
  th: async () => (await import('date-fns/locale/th')).th,
  'zh-hant': async () => (await import('date-fns/locale/zh-TW')).zhTW,
  ar: async () => (await import('date-fns/locale/ar')).ar,
  de: async () => (await import('date-fns/locale/de')).de,
  es: async () => (await import('date-fns/locale/es')).es,
  fr: async () => (await import('date-fns/locale/fr')).fr,
  ja: async () => (await import('date-fns/locale/ja')).ja,
  ko: async () => (await import('date-fns/locale/ko')).ko,
  pl: async () => (await import('date-fns/locale/pl')).pl,
  'zh-hans': async () => (await import('date-fns/locale/zh-CN')).zhCN,
  it: async () => (await import('date-fns/locale/it')).it,
  ro: async () => (await import('date-fns/locale/ro')).ro,
  nl: async () => (await import('date-fns/locale/nl')).nl,
  fi: async () => (await import('date-fns/locale/fi')).fi,
  cs: async () => (await import('date-fns/locale/cs')).cs,
  hu: async () => (await import('date-fns/locale/hu')).hu,
  tr: async () => (await import('date-fns/locale/tr')).tr,
  nb: async () => (await import('date-fns/locale/nb')).nb,
  sk: async () => (await import('date-fns/locale/sk')).sk,
  bg: async () => (await import('date-fns/locale/bg')).bg,
};

/** The language in which dates are written; it changes together with the page's texts. */
export const dateLanguage: { code: LanguageCode; locale: Locale } = { code: 'en', locale: enUS };

let wanted: LanguageCode = 'en';
const loaded = new Map<LanguageCode, Locale>([['en', enUS]]);

export async function loadDateNames(code: LanguageCode): Promise<Locale> {
  // Importing a file again takes the browser a moment, in which the page shows the former language.
  const locale = loaded.get(code) ?? (await names[code as keyof typeof names]());
  loaded.set(code, locale);
  return locale;
}

/** The one asked for last wins, however late the names of another arrive. */
export async function setDateLanguage(code: LanguageCode): Promise<void> {
  wanted = code;
  const locale = await loadDateNames(code);
  if (wanted === code) Object.assign(dateLanguage, { code, locale });
}
