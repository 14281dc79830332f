import { askEarly } from '@app/shell/opening/ask-early';
import { watchSplash } from '@app/shell/splash/splash-notice';

declare global {
  var IMPORT: (load: (suffix: string) => Promise<unknown>) => Promise<unknown>;
}

// The build puts this file into the page itself, before its scripts: it stays small.

// The page uses no "onclick" properties of elements: watching them all would cost a slow phone its start.
// A phone's file plugin brings a `FileReader` of its own, whose answers the zone's wrapper never passes on.
Object.assign(globalThis, { __Zone_disable_on_property: true, __Zone_disable_FileReader: true });

/** What has come, by how it is asked for. */
const kept: Record<string, Promise<unknown> | undefined> = {};
/**
 * The build has each import() go through this. To many an Android phone's browser (up to Chromium 143 at least) a script
 * that was lost once stays lost, however often it is asked for: under another name it comes.
 */
globalThis.IMPORT = (load) =>
  (kept[`${load}`] ??= load('').catch(() => load(`?${Date.now()}`))).catch((error: unknown) => {
    kept[`${load}`] = undefined;
    throw error;
  });

watchSplash();
askEarly();

/**
 * The first date, the first list in order and the first line that a page writes make the browser read its tables of
 * time zones and letters and its fonts: another thread does that while the scripts load.
 */
function readTables(): void {
  new Intl.Collator('en', { numeric: true }).compare('a', 'b');
  const timeZone = 'Europe/London';
  new Intl.DateTimeFormat('en', { timeZone }).format();
  new Intl.DateTimeFormat('en-US', { timeZone, timeZoneName: 'longOffset' }).format();
  const canvas = globalThis.OffscreenCanvas && new OffscreenCanvas(1, 1).getContext('2d');
  for (const weight of canvas ? [400, 600] : []) {
    canvas!.font = `${weight} 16px system-ui`;
    canvas!.measureText('Event');
  }
  close();
}
new Worker(`data:text/javascript,${encodeURIComponent(`(${readTables})()`)}`);
