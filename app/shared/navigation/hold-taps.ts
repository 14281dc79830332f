import { outsidePage } from '@app/kit';

/** How long a finger is on its way. */
const AIMING = 400;
/** So soon after a tap nobody can mean another thing. */
const SAME_TAP = 250;

const holds = new WeakMap<Element, ReturnType<typeof setTimeout>>();
let lastTap = -Infinity;
/** What has opened since. */
let opened: Element | undefined;

/**
 * Has what has just come, or changed its place, take no taps for a moment: nobody can have aimed at it. It can be scrolled
 * at once, and keys and screen readers work.
 */
export function holdTaps(element: Element, milliseconds = AIMING): void {
  clearTimeout(holds.get(element));
  element.classList.add('tx-held');
  const end = () => element.classList.remove('tx-held');
  holds.set(
    element,
    outsidePage(() => setTimeout(end, milliseconds)),
  );
}

/**
 * For what attendees open themselves: whoever knows a menu by heart taps on at once. Only the second tap of a double one
 * would close the dialog that the first has opened.
 */
export function holdOpened(element: Element): void {
  const left = lastTap + SAME_TAP - performance.now();
  // It may have taken its time, or come by itself.
  holdTaps(element, left > 0 ? left : AIMING);
  opened = element;
}

/** The style of what is held has taps fall through to what lies around it: that does not act either. */
function ignore(event: MouseEvent): void {
  const target = event.target as Element;
  // A browser counts the clicks that follow each other in one place, and none of a key.
  if (event.detail === 0) return;
  const isSecond = event.detail > 1 && opened?.contains(target);
  if (isSecond || target.closest('.tx-held')) {
    event.stopImmediatePropagation();
    // The focus stays in its field, and a phone's keyboard open.
    event.preventDefault();
  } else if (event.type === 'click') {
    lastTap = performance.now();
    opened = undefined;
  }
}

/** Pressed twice, a button would have Safari select the text around it, up to the whole screen. */
function selectNothing(event: MouseEvent): void {
  if (event.detail > 1 && (event.target as Element).closest('button')) event.preventDefault();
}

for (const type of ['mousedown', 'click'] as const) addEventListener(type, ignore, true);
addEventListener('mousedown', selectNothing, true);
