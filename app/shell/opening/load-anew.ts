/** Publications of this page for which it was loaded anew, by their first script. */
const DONE = 'tx-loaded-anew';
/** How long a server may take to say that it is there: a slower one would take long for the page, too. */
const PATIENCE = 5000;

/** A screen whose scripts did not come. */
export class ScriptsLost extends Error {}

/**
 * For a script that does not come: with a new publication the files of the former one are gone. Loads the page anew
 * where its server answers and somebody still waits, once for each publication; tells whether it does. Without a network
 * what is on show would be lost.
 */
export async function loadAnew(address = location.href, isAwaited = () => true): Promise<boolean> {
  if (!location.protocol.startsWith('http') || !(await serverAnswers())) return false;
  if (!isAwaited() || !isFirstTime()) return false;
  if (address === location.href) location.reload();
  else location.assign(address);
  return true;
}

/** Somebody has pressed RETRY: that makes no endless loop. */
export function mayLoadAnew(): void {
  try {
    sessionStorage.removeItem(DONE);
  } catch {
    // Nothing was stored.
  }
}

async function serverAnswers(): Promise<boolean> {
  try {
    // An iPhone 7 stays at iOS 15, which lacks it.
    const signal = AbortSignal.timeout?.(PATIENCE);
    return (await fetch(location.pathname, { method: 'HEAD', cache: 'no-store', signal })).ok;
  } catch {
    return false;
  }
}

/** False, too, in a browser that remembers nothing: it would load the page for ever. */
function isFirstTime(): boolean {
  const publication = document.querySelector<HTMLScriptElement>('script[type=module]')?.src ?? '';
  try {
    const done = sessionStorage.getItem(DONE) ?? '';
    sessionStorage.setItem(DONE, `${done} ${publication}`);
    return !done.split(' ').includes(publication);
  } catch {
    return false;
  }
}
