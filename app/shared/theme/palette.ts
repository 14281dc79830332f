import { TinyColor } from '@ctrl/tinycolor';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    ThemeAlgorithm: typeof ThemeAlgorithm;
  }
}

/** How the shades of a palette differ from its colour, in points of lightness and saturation. */
export const ThemeAlgorithm = constant('ThemeAlgorithm', [
  { hue: '50', lightness: 25 },
  { hue: '100', lightness: 20 },
  { hue: '200', lightness: 15 },
  { hue: '300', lightness: 10 },
  { hue: '400', lightness: 5 },
  { hue: '500', lightness: 0 },
  { hue: '600', lightness: -5 },
  { hue: '700', lightness: -10 },
  { hue: '800', lightness: -15 },
  { hue: '900', lightness: -20 },
  { hue: 'A100', lightness: 20, saturation: 25 },
  { hue: 'A200', lightness: 15, saturation: 25 },
  { hue: 'A400', lightness: 5, saturation: 25 },
  // Darker than 900: organisers' texts are coloured with it.
  { hue: 'A700', lightness: -30, saturation: 30 },
] as const);

export type Hue = (typeof ThemeAlgorithm)[number]['hue'];

type Rgba = [red: number, green: number, blue: number, alpha: number];

export interface Shade {
  value: Rgba;
  contrast: Rgba;
}

export type Palette = Record<Hue, Shade> & {
  contrastDefaultColor: 'dark' | 'light';
  contrastDarkColors: Hue[];
  contrastLightColors: Hue[];
};

const ON_LIGHT: Rgba = [0, 0, 0, 0.87];
const ON_DARK: Rgba = [255, 255, 255, 0.87];

/** All shades of a colour; a missing or unreadable one counts as black. */
export function buildPalette(text: string | undefined): Palette {
  const base = new TinyColor(text);
  const shades = {} as Record<Hue, Shade>;
  const contrastDarkColors: Hue[] = [];
  const contrastLightColors: Hue[] = [];
  for (const { hue, lightness, ...more } of ThemeAlgorithm) {
    const moved = lightness < 0 ? base.darken(-lightness) : base.lighten(lightness);
    const color = 'saturation' in more ? moved.saturate(more.saturation) : moved;
    const isLight = color.isLight();
    const { r, g, b, a } = color.toRgb();
    shades[hue] = { value: [r, g, b, a], contrast: isLight ? ON_LIGHT : ON_DARK };
    (isLight ? contrastDarkColors : contrastLightColors).push(hue);
  }
  const contrastDefaultColor = base.isLight() ? 'dark' : 'light';
  return { ...shades, contrastDefaultColor, contrastDarkColors, contrastLightColors };
}
