/**
 * Leads on to `next`, or else to the screen's heading, where what had the focus is gone or switched off: the keyboard
 * would begin with the page again, and who hears the page be told nothing.
 */
export function catchFocus(next?: Element | null): void {
  const { activeElement, body } = document;
  if (activeElement !== body && !activeElement?.matches(':disabled')) return;
  const element = (next ?? document.querySelector('main h1')) as HTMLElement | null;
  if (element) focusOn(element);
}

/** Gives whether the element has taken the focus: what is hidden does not. */
export function focusOn(element: HTMLElement): boolean {
  // It can be told, and not be reached with the keyboard.
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}
