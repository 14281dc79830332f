import { outsidePage } from '@app/kit';

/** Longer than the pause between the taps of a double tap, and than a finger is on its way. */
const AIMING = 400;

const holds = new WeakMap<Element, ReturnType<typeof setTimeout>>();

/**
 * Has what has just come, or changed its place, take no taps for a moment: nobody can have aimed at it. The second tap
 * of two would close the dialog that the first has opened. It can be scrolled at once, and keys and screen readers work.
 */
export function holdTaps(element: Element): void {
  clearTimeout(holds.get(element));
  element.classList.add('tx-held');
  const end = () => element.classList.remove('tx-held');
  holds.set(
    element,
    outsidePage(() => setTimeout(end, AIMING)),
  );
}

/** The style of what is held has taps fall through to what lies around it: that does not act either. */
function ignore(event: MouseEvent): void {
  // A key's click is none of a pointer.
  if (event.detail === 0 || !(event.target as Element).closest('.tx-held')) return;
  event.stopImmediatePropagation();
  // The focus stays in its field, and a phone's keyboard open.
  event.preventDefault();
}

/** Pressed twice, a button would have Safari select the text around it, up to the whole screen. */
function selectNothing(event: MouseEvent): void {
  if (event.detail > 1 && (event.target as Element).closest('button')) event.preventDefault();
}

for (const type of ['mousedown', 'click'] as const) addEventListener(type, ignore, true);
addEventListener('mousedown', selectNothing, true);
