/**
 * Leads on to `next` where what had the focus is gone, hidden or switched off. Only who knows a better place than the
 * one beside it need say so: `leadFocus()` sees to the rest.
 */
export function catchFocus(next?: Element | null): void {
  const { activeElement, body } = document;
  if (next && (activeElement === body || activeElement?.matches(':disabled'))) {
    focusOn(next as HTMLElement);
  }
}

/** Gives whether the element has taken the focus: what is hidden does not. */
export function focusOn(element: HTMLElement): boolean {
  // It can be told, and not be reached with the keyboard.
  if (element.tabIndex < 0) element.tabIndex = -1;
  element.focus({ preventScroll: true });
  return document.activeElement === element;
}
