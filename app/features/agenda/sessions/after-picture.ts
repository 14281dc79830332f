import { outsidePage } from '@app/kit';

/**
 * Runs once the screen shows what has changed so far, outside the page's zone. Call what it gives to call it off.
 */
export function afterPicture(work: () => void): () => void {
  return outsidePage(() => {
    // The next frame is still to be painted when the first of both is called.
    let next = requestAnimationFrame(() => (next = requestAnimationFrame(work)));
    return () => cancelAnimationFrame(next);
  });
}
