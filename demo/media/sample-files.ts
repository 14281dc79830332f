/*
 * Makes the sample downloads. The ending of the requested name picks a kind, which gives the
 * content type and a function that builds the body from the title, reads a bundled sample or takes
 * a font from an installed package. The result is an `Answer` with headers for showing the file in
 * the browser.
 */
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { extname } from 'node:path';
import { fileURLToPath } from 'node:url';
import { notFound } from '../refusal';
import { Answer } from '../rules';
import { pdf } from './pdf';
import { drawPicture } from './picture';

const FONT = '@fontsource/nunito/files/nunito-latin-';
const sample = (name: string) =>
  readFile(fileURLToPath(new URL(`samples/${name}`, import.meta.url)));

/** How a file of each kind is made from its title. */
const KINDS: Record<string, { type: string; make: (title: string) => unknown }> = {
  '.pdf': { type: 'application/pdf', make: pdf },
  '.png': { type: 'image/png', make: (title) => drawPicture(title) },
  '.txt': {
    type: 'text/plain; charset=utf-8',
    make: (title) => `${title}\n\nTake tram 4 to Harbour Parade. The doors open at 8.\n`,
  },
  '.csv': {
    type: 'text/csv; charset=utf-8',
    make: () => 'Name,Stand\r\nBrightwater Pumps,A1\r\nTallow Lane Cycles,A2\r\nLoamworks,B1\r\n',
  },
  '.pptx': {
    type: 'application/vnd.openxmlformats-officedocument.presentationml.presentation',
    make: () => sample('slides.pptx'),
  },
  '.woff2': {
    type: 'font/woff2',
    make(title) {
      // "nunito-bold.woff2" arrives as "Nunito bold" and gets weight 700; a title without that
      // ending gets 400.
      const weight = title.endsWith('bold') ? 700 : 400;
      return readFile(createRequire(import.meta.url).resolve(`${FONT}${weight}-normal.woff2`));
    },
  },
};

/** A small real file: "getting-here.txt" is about "Getting here". */
export async function sampleFile(name: string): Promise<Answer> {
  const kind = KINDS[extname(name)];
  // A name without an ending stops here, and so does ".pdf", which `extname` reads as having none.
  // The title below therefore has at least one character.
  if (!kind) throw notFound();
  const title = name.slice(0, -extname(name).length).replaceAll('-', ' ');
  // `await` takes both the finished buffer of `pdf` and the promises of the others.
  const body = await kind.make(title[0].toUpperCase() + title.slice(1));
  return new Answer(body, {
    'content-type': kind.type,
    'content-disposition': `inline; filename="${encodeURIComponent(name)}"`,
  });
}
