import { Injectable } from '@app/kit';
import { safeUrl, withScheme } from '@app/data/requests/addresses';

declare module '@app/kit' {
  interface Services {
    $txThemeFonts: ThemeFontsService;
    $txThemeIcon: ThemeIconService;
    $txThemeCss: ThemeCssService;
    $txThemeTitle: ThemeTitleService;
  }
}

const FONT_FILE = /\.(ttf|otf|woff2?|eot|svg)$/i;

/** How the files of a family name their weights; the longer names go first. One file may hold them all. */
const WEIGHTS: [RegExp, number | string][] = [
  [/wght/, '100 900'],
  [/thin|hairline/, 100],
  [/(extra|ultra)light/, 200],
  [/light/, 300],
  [/medium/, 500],
  [/(semi|demi)bold/, 600],
  [/(extra|ultra)bold/, 800],
  [/bold/, 700],
  [/black|heavy/, 900],
];

/** "Nunito-BoldItalic.woff2" is one cut of several: without this, the last one would stand for all. */
function cutOf(file: string, family: string): string {
  const plain = (text: string) => text.toLowerCase().replace(/[^a-z]/g, '');
  // A family may itself be called "Black Oak".
  const cut = plain(file.replace(FONT_FILE, '')).replace(plain(family), '');
  const [, number] = /\D([1-9]00)(?!\d)/.exec(file) ?? [];
  const weight = WEIGHTS.find(([name]) => name.test(cut))?.[1] ?? number ?? 400;
  return `font-weight: ${weight}; font-style: ${/italic|oblique/.test(cut) ? 'italic' : 'normal'};`;
}

@Injectable('$txThemeFonts')
export class ThemeFontsService {
  private readonly loaded = new Set<string>();

  /** The page's own fonts stand behind it, for letters that it lacks and while it loads. */
  setFont(family: string): void {
    const isList = /[,"']/.test(family);
    document.body.style.fontFamily = `${isList ? family : JSON.stringify(family)}, var(--tx-font)`;
  }

  reset(): void {
    document.body.style.fontFamily = '';
  }

  /** Loads a font file, or a style sheet that declares the family. */
  addFontFile(address: string, family: string): void {
    if (!address || this.loaded.has(address) || !safeUrl(address)) return;
    this.loaded.add(address);
    const { href, pathname } = new URL(withScheme(address), document.baseURI);
    if (FONT_FILE.test(pathname)) {
      const style = document.createElement('style');
      const [name, source] = [family, href].map((text) => JSON.stringify(text));
      const cut = cutOf(pathname.split('/').at(-1)!, family);
      style.textContent = `@font-face { font-family: ${name}; src: url(${source}); ${cut} font-display: swap; }`;
      document.head.append(style);
    } else {
      document.head.append(link('stylesheet', href));
    }
  }
}

@Injectable('$txThemeIcon')
export class ThemeIconService {
  private url?: string;
  private touchIcons: HTMLLinkElement[] = [];
  private readonly own = document.querySelector<HTMLLinkElement>('link[rel="icon"]');
  private readonly ownUrl = this.own?.href;

  setIcon(url: string): void {
    if (url === this.url) return;
    this.url = url;
    if (this.touchIcons.length === 0) {
      this.touchIcons = ['apple-touch-icon', 'apple-touch-icon-precomposed'].map((rel) =>
        link(rel),
      );
      document.head.append(...this.touchIcons);
    }
    for (const icon of this.touchIcons) icon.href = url;
    if (this.own) this.own.href = url;
  }

  reset(): void {
    this.url = undefined;
    for (const icon of this.touchIcons) icon.remove();
    this.touchIcons = [];
    if (this.own && this.ownUrl) this.own.href = this.ownUrl;
  }
}

@Injectable('$txThemeCss')
export class ThemeCssService {
  private text?: string | null;
  private style?: HTMLStyleElement;

  /** The organisers' own styles. Without a text the ones in the page stay; an empty one removes them. */
  setCss(text: string | null | undefined): void {
    if (text === undefined || text === this.text) return;
    this.text = text;
    if (!this.style) {
      this.style = document.createElement('style');
      this.style.setAttribute('tx-custom-css', '');
      document.body.append(this.style);
    }
    // As text: a closing tag in it must not open the page to markup.
    this.style.textContent = withScheme(text ?? '').replace(/<script\b[^]*?<\/script\s*>/gi, '');
  }
}

@Injectable('$txThemeTitle')
export class ThemeTitleService {
  setTitle(text: string | undefined): void {
    if (text !== undefined && text !== document.title) document.title = text;
  }
}

function link(rel: string, href = ''): HTMLLinkElement {
  const element = document.createElement('link');
  element.rel = rel;
  if (href) element.href = href;
  return element;
}
