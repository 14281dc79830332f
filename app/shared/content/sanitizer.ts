import DOMPurify, { type Config } from 'dompurify';
import { frameUrl, parseAddress, withScheme } from '@app/data/requests/addresses';

/** Elements of ours that organisers may put into their texts. */
export const LIVE_ELEMENTS = ['tx-countdown-timer'];

/** The class of every element that shows rich text. */
export const RICH_TEXT = 'tx-rich-text';

/** The sanitiser puts it before each id of a text: as it stands, an id would become a global of the page. */
export const ID_PREFIX = 'user-content-';

/** Who wrote a text. Organisers may shape their pages; what attendees write is a text and no more. */
export type Author = 'organiser' | 'attendee';

const FIELDS = ['input', 'select', 'textarea', 'button'];
const FORMS = ['form', 'fieldset', 'legend', 'label', 'output', 'datalist', ...FIELDS];
/** Attributes that open an element above the whole page. */
const ABOVE_ALL = ['popover', 'popovertarget', 'popovertargetaction', 'command', 'commandfor'];

const common: Config = {
  // AngularJS reads these as it reads its own attributes.
  ALLOW_DATA_ATTR: false,
  SANITIZE_NAMED_PROPS: true,
};

const rules: Record<Author, Config> = {
  organiser: {
    ...common,
    ADD_TAGS: ['iframe', ...LIVE_ELEMENTS],
    ADD_ATTR: ['allow', 'allowfullscreen', 'frameborder', 'scrolling'],
    FORBID_ATTR: ABOVE_ALL,
    // Otherwise a style at the beginning is lost.
    FORCE_BODY: true,
  },
  attendee: {
    ...common,
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'dialog', ...FORMS],
    FORBID_ATTR: [...ABOVE_ALL, 'style', 'class'],
  },
};

/** Attributes with an address, or with several. */
const ADDRESSES = /^(action|background|poster|src(set)?|style|(xlink:)?href)$/;

const purifier = DOMPurify(window);

purifier.addHook('uponSanitizeAttribute', (_node, data) => {
  // What refers to an element of the text finds it under its new id.
  const { attrName, attrValue } = data;
  const reference =
    attrName === 'for'
      ? /^/
      : /^(usemap|(xlink:)?href)$/.test(attrName)
        ? /^#(?=.)/
        : /url\(["']?#/g;
  const value = ADDRESSES.test(attrName) ? withScheme(attrValue) : attrValue;
  data.attrValue = value.replace(reference, `$&${ID_PREFIX}`).replaceAll(TWICE, ID_PREFIX);
});

/** How ids begin in a text that was cleaned before. */
const TWICE = ID_PREFIX + ID_PREFIX;

purifier.addHook('afterSanitizeAttributes', (node) => {
  const name = node.getAttribute('name');
  switch (node.localName) {
    case 'iframe': {
      const address = frameUrl(node.getAttribute('src'));
      if (address) node.setAttribute('src', address);
      else node.remove();
      break;
    }
    case 'form':
      // The answer must not take the place of this page.
      node.setAttribute('target', '_blank');
      break;
    case 'input':
      if ((node as HTMLInputElement).type === 'password') node.remove();
  }
  // Whoever gets a form knows its fields by their names, and these are no globals.
  if (name && FIELDS.includes(node.localName))
    node.setAttribute('name', name.replace(ID_PREFIX, ''));
});

/** What may be shown of a text. Its styles stay apart: within markup they could end where they look like it. */
export interface RichText {
  content: DocumentFragment;
  styles: HTMLStyleElement[];
}

/**
 * Rich text without anything that runs. All such text comes into the page through here, and as these very nodes:
 * written out and read again, it could become something else.
 */
export function readRichText(html: string, author: Author): RichText {
  const options = { ...rules[author], RETURN_DOM_FRAGMENT: true } as const;
  const content = purifier.sanitize(html, options) ?? new DocumentFragment();
  const styles = [...content.querySelectorAll('style')];
  for (const style of styles) {
    style.remove();
    style.textContent = withScheme(style.textContent);
  }
  return { content, styles };
}

/**
 * Takes from an attendee's text what would play on everybody's phone, and the pictures of hosts that are not ours: they
 * would learn who reads it. Only where it is shown: what is stored keeps them.
 */
export function dropForeignMedia(content: DocumentFragment, isOurs: (host: string) => boolean) {
  for (const media of content.querySelectorAll('audio, video')) media.remove();
  for (const element of content.querySelectorAll('[background], [srcset]')) {
    element.removeAttribute('background');
    element.removeAttribute('srcset');
  }
  for (const picture of content.querySelectorAll('[src]')) {
    const host = parseAddress(picture.getAttribute('src')!)?.host;
    if (host === undefined || !isOurs(host)) picture.remove();
  }
}

/** An attendee's text as it may be stored, sent or pasted. */
export function cleanHtml(html: string): string {
  return purifier.sanitize(html, rules.attendee);
}
