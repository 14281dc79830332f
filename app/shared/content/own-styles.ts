import { ID_PREFIX } from './sanitizer';

/** Conditions on the element itself or on what it holds, such as `:not(.wide)` or `:nth-child(2n+1)`. */
const ABOUT_ITSELF =
  /:(?:not|is|where|has)\((?:[\w.:#*[\]="-]|, )+\)|:(?:nth-[a-z-]+|lang|dir)\([\w+-]+\)/g;
/** All other conditions in brackets, and the signs for the text's own place, can lead around it. */
const AROUND_IT = /[(&]|:scope|:host/;

/**
 * The styles that a text brings, for the elements inside `place` only: they neither change nor look at what stands
 * around it. For a look could be told to others, by the pictures that a style loads. A browser that cannot hold
 * them there gets none.
 */
export function stylesWithin(place: string, style: HTMLStyleElement): CSSStyleSheet | undefined {
  if (!('replaceSync' in CSSStyleSheet.prototype)) return undefined;
  const text = new CSSStyleSheet();
  text.replaceSync(style.textContent ?? '');
  dropOthers(text);

  const sheet = new CSSStyleSheet({ media: style.media });
  sheet.replaceSync(`${place} {}`);
  // A rule within a rule stands for what is inside the outer one's elements.
  const inside = sheet.cssRules[0] as CSSStyleRule;
  for (const { cssText } of text.cssRules) {
    inside.insertRule?.(cssText, inside.cssRules.length);
  }
  return sheet;
}

/** Fonts, animations and the like would count for the whole page. */
function dropOthers(rules: CSSStyleSheet | CSSGroupingRule): void {
  for (let index = rules.cssRules.length - 1; index >= 0; index--) {
    const rule = rules.cssRules[index]!;
    if (rule instanceof CSSStyleRule && !rule.cssRules?.length) {
      const ids = /\[[^\]]*\]|#/g;
      rule.selectorText = rule.selectorText.replace(ids, (part) =>
        part === '#' ? `#${ID_PREFIX}` : part,
      );
      if (!AROUND_IT.test(rule.selectorText.replace(ABOUT_ITSELF, ''))) continue;
    } else if (rule instanceof CSSMediaRule || rule instanceof CSSSupportsRule) {
      dropOthers(rule);
      continue;
    }
    rules.deleteRule(index);
  }
}
