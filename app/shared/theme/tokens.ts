import { readability, TinyColor } from '@ctrl/tinycolor';

/** The four colours that an event's organisers choose. */
export interface ThemeColors {
  primary?: string;
  accent?: string;
  background?: string;
  warn?: string;
}

/** What a text needs on its ground, by the web's accessibility guidelines. */
const TEXT_CONTRAST = 4.5;
const BORDER_CONTRAST = 3;
/** With so much black in it, in percent, a colour is still taken for the same. */
const UNNOTICED = 13;
/** The page's own ink has more, so that softer and coloured texts have room below it. */
const INK_CONTRAST = 8;
/** Below this, two neighbouring colours look like one. */
const VISIBLE_CONTRAST = 1.1;

/** How strongly the event's picture shows behind the page, in percent. */
const PICTURE = 15;

const BLACK = new TinyColor('#000');
const WHITE = new TinyColor('#fff');
const DARK_INK = new TinyColor('#1b1c20');
const LIGHT_INK = new TinyColor('#f3f4f6');

/**
 * Turns an event's colours into those of `styles/tokens.css`. Organisers choose yellow on white and
 * black on black: whatever they choose, each text can be read on what it lies on.
 */
export function themeTokens(colors: ThemeColors): Record<string, string> {
  const [primary, accent, warn] = [colors.primary, colors.accent, colors.warn].map(solid) as [
    TinyColor,
    TinyColor,
    TinyColor,
  ];
  const chosen = solid(colors.background);
  const isLight = chosen.isLight();
  const ink = isLight ? DARK_INK : LIGHT_INK;
  /** Gives greys a breath of the event's colour. */
  const tint = ink.mix(primary, 30);

  const ground = move(chosen, isLight ? 'lighten' : 'darken', [ink], INK_CONTRAST);
  const surface = isLight ? ground.mix(WHITE, 80) : ground.mix(tint, 8);
  const isLikeSurface = readability(ground, surface) < VISIBLE_CONTRAST;
  const background = isLight && isLikeSurface ? surface.mix(tint, 4) : ground;
  const raised = surface.mix(tint, 8);
  /** The ground where the picture is as unlike it as can be. */
  const overPicture = background.mix(isLight ? BLACK : WHITE, PICTURE);
  const grounds = [background, surface, raised, overPicture];
  const standOut = (color: TinyColor, contrast: number) =>
    move(color, isLight ? 'darken' : 'lighten', grounds, contrast);

  const tokens: Record<string, TinyColor> = {
    background,
    surface,
    raised,
    ink,
    'ink-soft': standOut(ink.mix(surface, 35), TEXT_CONTRAST),
    line: surface.mix(tint, 16),
    'line-strong': standOut(surface.mix(ink, 40), BORDER_CONTRAST),
  };
  for (const [name, brand] of Object.entries({ primary, accent, warn })) {
    const color = forWhite(brand);
    const on = inkOn(color);
    tokens[name] = color;
    tokens[`on-${name}`] = on;
    tokens[`${name}-ink`] = standOut(brand, TEXT_CONTRAST);
    tokens[`${name}-raised`] = neighbour(color, on);
    tokens[`${name}-soft`] = surface.mix(color, 20);
    const isLost = readability(color, surface) < VISIBLE_CONTRAST;
    tokens[`${name}-edge`] = isLost ? tokens['line-strong']! : color;
  }
  return {
    'color-scheme': isLight ? 'light' : 'dark',
    '--tx-picture': `${PICTURE}%`,
    ...Object.fromEntries(
      Object.entries(tokens).map(([name, color]) => [`--tx-${name}`, color.toHexString()]),
    ),
  };
}

/** A missing or unreadable colour counts as black. */
function solid(text: string | undefined): TinyColor {
  return new TinyColor(text).setAlpha(1);
}

/** Makes a colour lighter or darker, as little as its contrast with the others needs. */
function move(
  color: TinyColor,
  way: 'lighten' | 'darken',
  others: TinyColor[],
  contrast: number,
): TinyColor {
  let moved = color;
  for (let points = 2; points <= 100 && !hasContrast(moved, others, contrast); points += 2) {
    moved = color[way](points);
  }
  return moved;
}

function hasContrast(color: TinyColor, others: TinyColor[], contrast: number): boolean {
  return others.every((other) => readability(color, other) >= contrast);
}

/** People expect white on a loud red or blue, which is nearly dark enough for it. */
function forWhite(color: TinyColor): TinyColor {
  for (let share = 0; share <= UNNOTICED; share++) {
    const shade = color.mix(BLACK, share);
    if (hasContrast(shade, [WHITE], TEXT_CONTRAST)) return shade;
  }
  return color;
}

/** The text colour on a filled thing: white where it can be read, as people expect it on colours. */
function inkOn(color: TinyColor): TinyColor {
  return [WHITE, DARK_INK].find((ink) => hasContrast(color, [ink], TEXT_CONTRAST)) ?? BLACK;
}

/** A shade beside a colour, for the chosen row on it; the colour's own ink still reads there. */
function neighbour(color: TinyColor, ink: TinyColor): TinyColor {
  const shades = [BLACK, WHITE].flatMap((end) =>
    [12, 20, 28, 36].map((share) => color.mix(end, share)),
  );
  const fits = (shade: TinyColor) =>
    readability(shade, ink) >= TEXT_CONTRAST && readability(shade, color) >= 1.2;
  return shades.find(fits) ?? color;
}
