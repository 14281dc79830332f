import en from '@i18n/en.json';
import { readJson } from '@app/data/requests/read-json';

export type TranslationKey = keyof typeof en;

/** The texts of one language. An empty text shows as nothing: no other language stands in for it. */
export type Table = Readonly<Record<TranslationKey, string>>;

/** English is part of the page, each other table a file of its own that is loaded when needed. */
const files = {
  en: async () => ({ default: en }),
  pt: () => import('@i18n/pt.json'),
  ru: () => import('@i18n/ru.json'),
  sv: () => import('@i18n/sv.json'),
  th: () => import('@i18n/th.json'),
  'zh-hant': () => import('@i18n/zh-hant.json'),
  ar: () => import('@i18n/ar.json'),
  de: () => import('@i18n/de.json'),
  es: () => import('@i18n/es.json'),
  fr: () => import('@i18n/fr.json'),
  ja: () => import('@i18n/ja.json'),
  ko: () => import('@i18n/ko.json'),
  pl: () => import('@i18n/pl.json'),
  'zh-hans': () => import('@i18n/zh-hans.json'),
  it: () => import('@i18n/it.json'),
  ro: () => import('@i18n/ro.json'),
  nl: () => import('@i18n/nl.json'),
  fi: () => import('@i18n/fi.json'),
  cs: () => import('@i18n/cs.json'),
  hu: () => import('@i18n/hu.json'),
  tr: () => import('@i18n/tr.json'),
  nb: () => import('@i18n/nb.json'),
  sk: () => import('@i18n/sk.json'),
  bg: () => import('@i18n/bg.json'),
} satisfies Record<string, () => Promise<{ default: Table }>>;

export type LanguageCode = keyof typeof files;

/** The codes of all languages that the page has texts for, in the order in which they are offered. */
export const Languages = Object.keys(files) as readonly LanguageCode[];

const loaded = new Map<string, Table>([['en', en]]);

export function isLanguage(code: string | undefined): code is LanguageCode {
  return code !== undefined && Object.hasOwn(files, code);
}

/** The table of a language that was loaded before. */
export function tableNow(code: LanguageCode): Table | undefined {
  return loaded.get(code);
}

export async function loadTable(code: LanguageCode): Promise<Table> {
  // A browser may remember a lost import for the whole run: then the file of the same texts serves.
  const file = () => readJson<Table>(`./assets/i18n/${code}.json`);
  const table = loaded.get(code) ?? (await files[code]().then(textsOf, file));
  loaded.set(code, table);
  return table;
}

const textsOf = (file: { default: Table }) => file.default;
