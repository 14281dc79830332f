import { Resvg } from '@resvg/resvg-js';
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { crc32, deflateSync } from 'node:zlib';

const drawing = readFileSync(new URL('icon.svg', import.meta.url), 'utf8');
/** The part of the drawing that is sure to be seen. */
const MIDDLE = '18 18 72 72';

/** Android's densities: how many dots a unit of its icons has. */
const DENSITIES = { ldpi: 0.75, mdpi: 1, hdpi: 1.5, xhdpi: 2, xxhdpi: 3, xxxhdpi: 4 };

/** Draws the app's icon in all the sizes that config.xml names. */
export function drawIcons(folder: string): void {
  mkdirSync(folder, { recursive: true });
  const whole = drawing.replace('0 0 108 108', MIDDLE);
  const sign = drawing.replace(/<rect id="ground".*?>/, '');
  const ground = drawing.replace(/<g id="sign".*<\/g>/s, '');
  const draw = (name: string, svg: string, width: number) =>
    writeFileSync(`${folder}/${name}.png`, render(svg, width).asPng());

  for (const [density, scale] of Object.entries(DENSITIES)) {
    draw(density, whole, 48 * scale);
    draw(`${density}-sign`, sign, 108 * scale);
    draw(`${density}-ground`, ground, 108 * scale);
  }
  draw('splash', sign, 960);
  writeFileSync(`${folder}/iphone.png`, opaquePng(render(whole, 1024)));
}

const render = (svg: string, width: number) =>
  new Resvg(svg, { fitTo: { mode: 'width', value: width } }).render();

/** Apple's shop refuses an icon that could be transparent, even where it nowhere is. */
function opaquePng({ width, height, pixels }: ReturnType<typeof render>): Buffer {
  const lines = Buffer.alloc(height * (1 + width * 3));
  for (let pixel = 0; pixel < width * height; pixel++) {
    // Each line starts with the number of its filter: none.
    const line = Math.floor(pixel / width);
    pixels.copy(lines, pixel * 3 + line + 1, pixel * 4, pixel * 4 + 3);
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  // 8 bits for each of red, green and blue.
  head.set([8, 2], 8);
  const signature = Buffer.from('\x89PNG\r\n\x1a\n', 'latin1');
  return Buffer.concat([
    signature,
    part('IHDR', head),
    part('IDAT', deflateSync(lines)),
    part('IEND', Buffer.alloc(0)),
  ]);
}

function part(type: string, content: Buffer): Buffer {
  const named = Buffer.concat([Buffer.from(type), content]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(content.length);
  frame.writeUInt32BE(crc32(named), 4);
  return Buffer.concat([frame.subarray(0, 4), named, frame.subarray(4)]);
}
