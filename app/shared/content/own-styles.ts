import { ID_PREFIX } from './sanitizer';

/** Conditions on the element itself or on what it holds, such as `:not(.wide)` or `:nth-child(2n+1)`. */
const ABOUT_ITSELF =
  /:(?:not|is|where|has)\((?:[\w.:#*[\]="-]|, )+\)|:(?:nth-[a-z-]+|lang|dir)\([\w+-]+\)/g;
/** All other conditions in brackets, and the signs for the text's own place, can lead around it. */
const AROUND_IT = /[(&]|:scope|:host/;

/**
 * Has the page follow the styles that a text brings, for the elements inside `place` only, until the answer is called:
 * they neither change nor look at what stands around it. For a look could be told to others, by the pictures that a
 * style loads. iOS can hold them there since 16.4; before, a text gets none.
 */
export function adoptStyles(place: string, styles: HTMLStyleElement[]): () => void {
  const canHold = 'replaceSync' in CSSStyleSheet.prototype && 'adoptedStyleSheets' in document;
  if (!canHold || styles.length === 0) return () => undefined;
  const sheets = styles.map(({ media, textContent }) => {
    const sheet = new CSSStyleSheet({ media });
    sheet.replaceSync(textContent ?? '');
    keepWithin(place, sheet);
    return sheet;
  });
  document.adoptedStyleSheets = [...document.adoptedStyleSheets, ...sheets];
  return () => {
    const others = document.adoptedStyleSheets.filter((sheet) => !sheets.includes(sheet));
    document.adoptedStyleSheets = others;
  };
}

/** Drops what would reach further. Fonts, animations and the like count for the whole page. */
function keepWithin(place: string, rules: CSSStyleSheet | CSSGroupingRule): void {
  for (let index = rules.cssRules.length - 1; index >= 0; index--) {
    const rule = rules.cssRules[index]!;
    if (rule instanceof CSSStyleRule && !rule.cssRules?.length) {
      const written = rule.selectorText;
      if (!AROUND_IT.test(written.replace(ABOUT_ITSELF, ''))) {
        const ids = /\[[^\]]*\]|#/g;
        const named = written.replace(ids, (part) => (part === '#' ? `#${ID_PREFIX}` : part));
        // Each comma may begin another selector. Where it does not, what follows lies within the place, too.
        rule.selectorText = `${place} ${named.replaceAll(',', `, ${place}`)}`;
      }
      // It stays as written where the browser cannot read the new one.
      if (rule.selectorText !== written) continue;
    } else if (rule instanceof CSSMediaRule || rule instanceof CSSSupportsRule) {
      keepWithin(place, rule);
      continue;
    }
    rules.deleteRule(index);
  }
}
