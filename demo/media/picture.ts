import { renderAsync } from '@resvg/resvg-js';
import { createRequire } from 'node:module';

const FONT = createRequire(import.meta.url).resolve(
  '@expo-google-fonts/nunito/700Bold/Nunito_700Bold.ttf',
);
const SMALLEST = 24;
const LARGEST = 1920;
/** Below this width a name cannot be read: its initials can. */
const ROOM_FOR_NAME = 120;

/** Draws a picture that carries its own name, in colours that stay the same for that name. */
export async function drawPicture(name: string, size = '640x480'): Promise<Buffer> {
  const [width, height] = measure(size);
  const options = {
    font: { loadSystemFonts: false, fontFiles: [FONT], defaultFontFamily: 'Nunito' },
  };
  return (await renderAsync(svg(name, width, height), options)).asPng();
}

function measure(size: string): [number, number] {
  const [width, height] = size.split('x').map(Number);
  const within = (side: number) => Math.min(LARGEST, Math.max(SMALLEST, Math.round(side) || 480));
  return [within(width), within(height)];
}

function svg(name: string, width: number, height: number): string {
  const hue = hash(name) % 360;
  const side = Math.min(width, height);
  const lines = width < ROOM_FOR_NAME ? [initials(name)] : wrap(words(name));
  const longest = Math.max(...lines.map((line) => line.length), 2);
  // The text stays inside the circle that lists cut out of square pictures.
  const font = Math.min((side * 0.75) / lines.length / 1.2, (side * 0.75) / (longest * 0.6));
  const top = height / 2 - ((lines.length - 1) * font * 1.2) / 2 + font * 0.35;
  const text = lines.map(
    (line, at) => `<text x="${width / 2}" y="${top + at * font * 1.2}">${line}</text>`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">
    <linearGradient id="sky" x2="1" y2="1">
      <stop stop-color="hsl(${hue}, 58%, 56%)"/>
      <stop offset="1" stop-color="hsl(${(hue + 45) % 360}, 55%, 36%)"/>
    </linearGradient>
    <rect width="100%" height="100%" fill="url(#sky)"/>
    <g fill="#fff" fill-opacity="0.08">
      <circle cx="${width * 0.86}" cy="${height * 0.12}" r="${side * 0.42}"/>
      <circle cx="${width * 0.08}" cy="${height * 0.95}" r="${side * 0.55}"/>
    </g>
    <g fill="#fff" font-family="Nunito" font-size="${font}" text-anchor="middle">${text.join('')}</g>
  </svg>`;
}

/** "ann-lee" reads "Ann Lee"; only letters and digits reach the drawing. */
function words(name: string): string[] {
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
    if (line.length <= 12 || line === word) lines[lines.length - 1] = line;
    else lines.push(word);
  }
  return lines.slice(0, 4);
}

function hash(text: string): number {
  return [...text].reduce((sum, letter) => (sum * 31 + letter.codePointAt(0)!) >>> 0, 7);
}
