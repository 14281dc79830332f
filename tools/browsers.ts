import { readFileSync } from 'node:fs';

const { browserslist } = JSON.parse(
  readFileSync(new URL('../package.json', import.meta.url), 'utf8'),
) as { browserslist: string[] };
const [ios, chrome] = browserslist.map((browser) => browser.split(' ')[1]!) as [string, string];

/**
 * The oldest browsers that the page is made for: an iPhone 7 stays at iOS 15, and many an Android phone at the web view
 * that it had when its maker's updates ended. The build, the phone projects and the checks all read them here.
 */
export const oldest = { ios, chrome };

/** The same, as esbuild names them. */
export const target = [`ios${ios}`, `chrome${chrome}`];
