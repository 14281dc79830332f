/*
 * Draws PNG pictures from nothing but a name, a size and perhaps an icon, so that records can
 * point to pictures nobody has to store. The size is parsed and limited first, then an SVG is put
 * together as text and rendered with a font from an installed package. An icon takes precedence;
 * without one, a name ending in "-floor" gives a floor plan and other names are written on a
 * coloured card.
 */
import { renderAsync } from '@resvg/resvg-js';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

const packages = createRequire(import.meta.url);
const FONT = packages.resolve('@expo-google-fonts/nunito/700Bold/Nunito_700Bold.ttf');
const SMALLEST = 24;
const LARGEST = 1920;
/** Below this width a name cannot be read: its initials can. */
const ROOM_FOR_NAME = 120;

/** Draws a picture that carries its own name, or an icon, in colours that stay the same for that name. */
export async function drawPicture(name: string, size = '640x480', icon?: string): Promise<Buffer> {
  const [width, height] = measure(size);
  // Without system fonts the text looks the same on each machine.
  const options = {
    font: { loadSystemFonts: false, fontFiles: [FONT], defaultFontFamily: 'Nunito' },
  };
  return (await renderAsync(svg(name, width, height, icon), options)).asPng();
}

function measure(size: string): [number, number] {
  const [width, height] = size.split('x').map(Number);
  // Missing, zero or unreadable sides become 480 before the limits apply: "10x5000" gives 24 by
  // 1920, and "640" gives 640 by 480.
  const within = (side: number) => Math.min(LARGEST, Math.max(SMALLEST, Math.round(side) || 480));
  return [within(width), within(height)];
}

function svg(name: string, width: number, height: number, icon?: string): string {
  const drawing = icon
    ? card(name, width, height) + iconInside(icon, width, height)
    : name.endsWith('-floor')
      ? floorPlan(name)
      : card(name, width, height) + nameInside(name, width, height);
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}"
    font-family="Nunito">${drawing}</svg>`;
}

function card(name: string, width: number, height: number): string {
  // The name "a" hashes to 7 * 31 + 97 = 314, so the gradient runs from hue 314 to 359. The modulo
  // below brings larger sums back into the circle.
  const hue = hash(name) % 360;
  const side = Math.min(width, height);
  return `<linearGradient id="sky" x2="1" y2="1">
      <stop stop-color="hsl(${hue}, 48%, 47%)"/>
      <stop offset="1" stop-color="hsl(${(hue + 45) % 360}, 52%, 31%)"/>
    </linearGradient>
    <rect width="100%" height="100%" fill="url(#sky)"/>
    <g fill="#fff" fill-opacity="0.09">
      <circle cx="${width * 0.86}" cy="${height * 0.12}" r="${side * 0.42}"/>
      <circle cx="${width * 0.08}" cy="${height * 0.95}" r="${side * 0.55}"/>
    </g>`;
}

/** Above the middle, for a caption lies on the picture's foot. */
function iconInside(icon: string, width: number, height: number): string {
  // The name becomes part of a file path, so only word characters pass. Otherwise the card stays
  // without an icon.
  if (!/^\w+$/.test(icon)) return '';
  const drawing = readFileSync(packages.resolve(`@material-design-icons/svg/filled/${icon}.svg`));
  const side = Math.min(width, height) * 0.4;
  // At 640 by 480 the side is 192: the icon moves to 224, 115.2 and grows 8 times from its 24
  // units.
  const scale = `translate(${(width - side) / 2} ${(height - side) * 0.4}) scale(${side / 24})`;
  return `<g fill="#fff" transform="${scale}">${drawing}</g>`;
}

function nameInside(name: string, width: number, height: number): string {
  const side = Math.min(width, height);
  const lines = width < ROOM_FOR_NAME ? [initials(name)] : wrap(words(name));
  const longest = Math.max(...lines.map((line) => line.length));
  // In pictures that lists cut to a circle the text stays inside it.
  const room = width > height * 2 ? width : side;
  // The smallest of three limits wins: share of the side, number of lines, longest line. "Ann Lee"
  // at 640 by 480 gets 480 * 1.2 / 7, about 82.
  const font = Math.min(side * 0.42, (side * 0.6) / lines.length, (room * 1.2) / longest);
  // Text is placed by its baseline, so 0.35 of the font size lowers it to look centred. Each
  // further line lifts the start by 0.6, half the line distance of 1.2.
  const top = height / 2 + font * (0.35 - (lines.length - 1) * 0.6);
  const text = lines.map(
    (line, at) => `<text x="${width / 2}" y="${top + at * font * 1.2}">${line}</text>`,
  );
  return `<g fill="#fff" font-size="${font}" text-anchor="middle">${text.join('')}</g>`;
}

/** Rooms around a hall, for maps with pins. Drawn in percent, as pins are placed. */
function floorPlan(name: string): string {
  const rooms = [
    [4, 6, 28, 38, '#dcebd5'],
    [36, 6, 30, 24, '#fbe8c8'],
    [70, 6, 26, 44, '#d3e5f2'],
    [4, 56, 28, 38, '#f3d9d5'],
    [70, 62, 26, 32, '#e4dcf0'],
  ];
  const drawn = rooms.map(
    ([x, y, width, height, colour]) =>
      `<rect x="${x}%" y="${y}%" width="${width}%" height="${height}%" fill="${colour}"/>`,
  );
  return `<rect width="100%" height="100%" fill="#f7f5f0"/>
    <g stroke="#6d6a63" stroke-width="4">
      <rect x="4%" y="6%" width="92%" height="88%" fill="#fff"/>${drawn.join('')}
    </g>
    <text x="51%" y="88%" font-size="22" text-anchor="middle" fill="#55524c">
      ${words(name).join(' ')}
    </text>`;
}

/** "ann-lee" reads "Ann Lee"; only letters and digits reach the drawing. */
function words(name: string): string[] {
  // There is at least one word, "?" if need be; `initials` and `wrap` count on that.
  const found = name.match(/[\p{L}\p{N}]+/gu) ?? ['?'];
  return found.map((word) => word[0].toUpperCase() + word.slice(1));
}

function initials(name: string): string {
  const [first, second] = words(name);
  return first[0] + (second?.[0] ?? '');
}

function wrap(all: string[]): string[] {
  const lines = [''];
  for (const word of all) {
    const line = `${lines[lines.length - 1]} ${word}`.trim();
    // The second test lets a first word of over 12 letters take the empty line. "Harbour Parade
    // Stage" becomes "Harbour" and "Parade Stage", which has exactly 12.
    if (line.length <= 12 || line === word) lines[lines.length - 1] = line;
    else lines.push(word);
  }
  // Words beyond the fourth line are dropped.
  return lines.slice(0, 4);
}

function hash(text: string): number {
  // The shift keeps the sum an unsigned 32-bit number, so the hue cannot turn negative.
  return [...text].reduce((sum, letter) => (sum * 31 + letter.codePointAt(0)!) >>> 0, 7);
}
