import tables, { type Identifier } from '@mdn/browser-compat-data/forLegacyNode';
import { oldest } from './browsers';

/** Something that browsers can do, with its parts by their names. */
export type Entry = Identifier;

/** The tables of what came with which browser: the page's own types and those of the language, with their members. */
export const types: Record<string, Entry> = {
  ...(tables.javascript.builtins as Entry),
  ...(tables.javascript.builtins!['Intl'] as Entry),
  ...tables.api,
};
export const patterns = tables.javascript.regular_expressions as Entry;
export const css = tables.css as unknown as Record<string, Entry>;

export const partsOf = (entry: Entry | typeof types) =>
  Object.entries(entry as Record<string, Entry>).filter(([name]) => name !== '__compat');

const BROWSERS = [
  ['iOS', 'safari_ios', oldest.ios],
  ['Chromium', 'chrome_android', oldest.chrome],
] as const;

/** Which of the oldest browsers lack it: none where the tables do not say. */
export function lackedBy({ __compat }: Entry): string[] {
  const lacks = BROWSERS.filter(([, key, version]) => {
    const since = [__compat?.support[key] ?? []].flat();
    return !since.some(({ version_added: added, flags, alternative_name: other }) => {
      return added && !flags && !other && parseFloat(added.replace('≤', '')) <= +version;
    });
  });
  return __compat ? lacks.map(([name, , version]) => `${name} ${version}`) : [];
}
