import { readability, TinyColor } from '@ctrl/tinycolor';
import defaults from '../../styles/tokens.css';
import { themeTokens } from './tokens';

const COLORS = [
  ...['#ffffff', '#000000', '#ffeb3b', '#ff0000', '#00ff00', '#0000ff', '#808080', '#7f7f7f'],
  ...['#3366cc', '#1b5e20', '#ff8a65', '#1b1b24', '#767676', '#c0c0c0', 'no colour', undefined],
];
const GROUNDS = ['background', 'surface', 'raised', 'picture'];

/** Which colour shows on which others, and how much they differ at least. */
const PAIRS: [name: string, on: string[], contrast: number][] = [
  ['ink', GROUNDS, 4.5],
  ['ink-soft', GROUNDS, 4.5],
  ['line-strong', GROUNDS, 3],
  ...['primary', 'accent', 'warn'].flatMap((name): typeof PAIRS => [
    [`${name}-ink`, GROUNDS, 4.5],
    [`on-${name}`, [name, `${name}-raised`], 4.5],
    [`${name}-raised`, [name], 1.2],
    [`${name}-edge`, ['surface'], 1.1],
  ]),
];

describe('the colours of the page', () => {
  it('can be told apart and read, whatever the organisers chose', () => {
    for (const background of COLORS) {
      for (const [index, primary] of COLORS.entries()) {
        const colors = {
          primary,
          background,
          accent: COLORS.at(index - 1),
          warn: COLORS.at(-index),
        };
        const tokens = themeTokens(colors);
        const picture = tokens['color-scheme'] === 'light' ? 'black' : 'white';
        const read = (name: string) =>
          name === 'picture'
            ? new TinyColor(tokens['--tx-background']).mix(
                picture,
                parseFloat(tokens['--tx-picture']!),
              )
            : tokens[`--tx-${name}`]!;
        for (const [name, others, contrast] of PAIRS) {
          for (const on of others) {
            const what = `${name} on ${on} with ${JSON.stringify(colors)}`;
            expect(readability(read(name), read(on)), what).toBeGreaterThanOrEqual(contrast);
          }
        }
      }
    }
  });

  it('keeps the colours that the organisers chose', () => {
    const colors = {
      primary: '#ffeb3b',
      accent: '#c2185b',
      warn: '#b00020',
      background: '#1b1b24',
    };
    expect(themeTokens(colors)).toMatchObject({
      'color-scheme': 'dark',
      '--tx-primary': colors.primary,
      '--tx-accent': colors.accent,
      '--tx-warn': colors.warn,
      '--tx-background': colors.background,
      '--tx-primary-ink': colors.primary,
    });
  });

  it.each([
    ['#ff0000', '#ed0000', '#ffffff'],
    ['#1e88e5', '#1b79cc', '#ffffff'],
    ['#ff6600', '#ff6600', '#1b1c20'],
  ])('writes on %s as people expect it', (primary, shade, ink) => {
    expect(themeTokens({ primary })).toMatchObject({
      '--tx-primary': shade,
      '--tx-on-primary': ink,
    });
  });

  it('sets nothing that the page lacks before an event is there', () => {
    for (const name of Object.keys(themeTokens({}))) expect(defaults).toContain(`${name}:`);
  });
});
