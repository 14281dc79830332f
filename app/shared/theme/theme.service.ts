import { TinyColor } from '@ctrl/tinycolor';
import { Injectable } from '@app/kit';
import { buildPalette, type Hue, type Palette } from './palette';
import { themeTokens } from './tokens';

declare module '@app/kit' {
  interface Services {
    $txTheme: ThemeService;
  }
}

/** A colour as CSS text, and the text colour that goes on it; both absent when there is none. */
export interface ThemeColor {
  value?: string;
  contrast?: string;
}

/** The current event's colours. Styles take them from the `--tx-` properties, code from here. */
@Injectable('$txTheme')
export class ThemeService {
  primary?: string;
  accent?: string;
  background?: string;
  warn?: string;

  private counter = 0;
  private colors: Record<string, string | undefined> = {};
  private palettes: Partial<Record<string, Palette>> = {};

  applyTheme(primary?: string, accent?: string, background?: string, warn?: string): void {
    const isSame =
      primary === this.primary &&
      accent === this.accent &&
      background === this.background &&
      warn === this.warn;
    if (isSame) return;
    const colors = { primary, accent, background, warn };
    Object.assign(this, colors);
    this.colors = colors;
    this.counter++;
    this.palettes = {};
    const { style } = document.documentElement;
    for (const [name, value] of Object.entries(themeTokens(colors))) style.setProperty(name, value);
  }

  /** Another one each time that the colours change. */
  getThemeName(): string {
    return `default${this.counter}`;
  }

  /** Made when first asked for: most screens only use the properties. */
  getPalette(name: string): Palette | undefined {
    if (!(name in this.colors)) return undefined;
    return (this.palettes[name] ??= buildPalette(this.colors[name]));
  }

  getColor(palette: string, hue = '500', opacity: string | number = 1): ThemeColor {
    const shade = this.getPalette(palette)?.[hue as Hue];
    if (!shade?.value) return {};
    const [red, green, blue] = shade.value;
    return {
      value: `rgba(${red}, ${green}, ${blue}, ${opacity})`,
      contrast: `rgba(${shade.contrast.join(', ')})`,
    };
  }

  isLight(): boolean {
    return this.counter === 0 || new TinyColor(this.background).isLight();
  }
}
