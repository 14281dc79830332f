import { native } from '@app/data/device/native';
import { loadAnew, mayLoadAnew } from '../opening/load-anew';

/** After how long the splash says what holds up the start. */
export const SPLASH_PATIENCE = 10_000;
/** When to go on after the network has come back: the first requests may still be lost. */
const SETTLING = [0, 3000, 10_000];
const HIDDEN = 'tx-hide';
const RETRY = 'tx-retry';

const splash = () => document.getElementById('tx-splashscreen');

/**
 * Has the splash say what is wrong when it stands too long, or when one of the page's first scripts does not come. It
 * runs in the page itself, for it must work without them.
 */
export function watchSplash(): void {
  const overlay = splash();
  const notice = document.querySelector<HTMLTemplateElement>('#tx-splashscreen-notice');
  if (!overlay || !notice) return;
  let timer: ReturnType<typeof setTimeout>;
  let shown: Element | undefined;
  const say = () => {
    if (shown) return;
    shown = notice.content.firstElementChild!.cloneNode(true) as Element;
    shown.querySelector('button')!.addEventListener('click', retry);
    overlay.append(shown);
    // A phone's own splash lies above the page.
    native().splashscreen?.hide();
  };
  const wait = () => {
    clearTimeout(timer);
    shown?.remove();
    shown = undefined;
    if (!overlay.classList.contains(HIDDEN)) timer = setTimeout(say, SPLASH_PATIENCE);
  };
  /** What it tells the attendee to do may have been done. */
  const openAnew = async () => {
    if (!(await loadAnew())) say();
  };

  const retry = () => {
    wait();
    mayLoadAnew();
    // What was asked for early may hang, too.
    globalThis.EARLY = undefined;
    if (overlay.dispatchEvent(new Event(RETRY, { cancelable: true }))) void openAnew();
  };

  new MutationObserver(wait).observe(overlay, { attributeFilter: ['class'] });
  wait();
  addEventListener('online', () => {
    for (const pause of SETTLING) setTimeout(() => shown && retry(), pause);
  });
  addEventListener(
    'error',
    ({ target }) => {
      if (target instanceof HTMLScriptElement && target.type === 'module') void openAnew();
    },
    true,
  );
}

/**
 * Asks, and once more beside the request that hangs whenever somebody presses RETRY in the splash. The first answer
 * counts.
 */
export function askWithRetry<T>(ask: () => PromiseLike<T>): Promise<T> {
  const left = new AbortController();
  const answer = new Promise<T>((resolve, reject) => {
    const send = () => void ask().then(resolve, reject);
    splash()?.addEventListener(
      RETRY,
      (event) => {
        event.preventDefault();
        send();
      },
      left,
    );
    send();
  });
  return answer.finally(() => left.abort());
}
