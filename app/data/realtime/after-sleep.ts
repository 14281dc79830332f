import type { Observable } from 'rxjs';

/** The service says something at least this often: whoever has slept for longer may have lost it. */
const LONGEST_SILENCE = 15_000;

/**
 * A locked phone drops its connections without a word, and the library would wait for up to half a minute before it
 * believes that. Told as by the browser that the network was gone, it connects anew at once, and gets what it has missed.
 */
export function connectAfterSleep(isVisible$: Observable<boolean>): void {
  let hiddenSince = Infinity;
  isVisible$.subscribe((isVisible) => {
    const hasSlept = isVisible && Date.now() - hiddenSince > LONGEST_SILENCE;
    // A phone build tells twice that it is back: the second time would cut the new connection.
    hiddenSince = isVisible ? Infinity : Date.now();
    if (hasSlept) dispatchEvent(new Event('offline'));
  });
}
