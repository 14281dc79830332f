/**
 * Leads on to `next`, or else to the screen's heading, where what had the focus is gone or switched off: the keyboard
 * would begin with the page again, and who hears the page be told nothing.
 */
export function catchFocus(next?: Element | null): void {
  const { activeElement, body } = document;
  if (activeElement !== body && !activeElement?.matches(':disabled')) return;
  const element = (next ?? document.querySelector('main h1')) as HTMLElement | null;
  if (!element) return;
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
}
