import DOMPurify, { type Config } from 'dompurify';
import { frameUrl } from '@app/data/requests/addresses';

/** Elements of ours that organisers may put into their texts. */
export const LIVE_ELEMENTS = ['tx-countdown-timer'];

/** The class of every element that shows rich text. */
export const RICH_TEXT = 'tx-rich-text';

const rules: Config = {
  ADD_TAGS: ['iframe', ...LIVE_ELEMENTS],
  ADD_ATTR: ['allow', 'allowfullscreen', 'frameborder', 'scrolling'],
  // AngularJS reads these as it reads its own attributes.
  ALLOW_DATA_ATTR: false,
  // Otherwise a style at the beginning is lost.
  FORCE_BODY: true,
};

const purifier = DOMPurify(window);

purifier.addHook('afterSanitizeAttributes', (node) => {
  if (node.nodeName === 'IFRAME' && !frameUrl(node.getAttribute('src'))) node.remove();
  if (node.nodeName === 'STYLE') node.textContent = confine(node.textContent ?? '');
});

/**
 * Rich text that organisers or attendees wrote, without anything that runs. All such text comes into the
 * page through here.
 */
export function cleanHtml(html: string): string {
  return purifier.sanitize(html, rules);
}

/** Styles in a text may change rich text only, never the screens around it. */
function confine(css: string): string {
  if (!('replaceSync' in CSSStyleSheet.prototype)) return '';
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  const texts = Array.from(sheet.cssRules, ({ cssText }) => cssText);
  return `.${RICH_TEXT} { ${texts.join(' ')} }`;
}
