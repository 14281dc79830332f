const region = createRegion();

/** Shows a text at the page's lower end for a while; the promise settles when it has gone. */
export function showToast(text: string, style: string, milliseconds: number): Promise<void> {
  const toast = document.createElement('div');
  toast.className = `tx-toast ${style}`;
  toast.dir = 'auto';
  toast.textContent = text;
  // Many requests often fail alike: that is said once.
  [...region.children].find((other) => other.isEqualNode(toast))?.remove();
  raiseToasts();
  region.append(toast);
  return new Promise((resolve) => {
    setTimeout(() => {
      toast.remove();
      resolve();
    }, milliseconds);
  });
}

/**
 * Keeps toasts in sight and audible: a modal dialog covers and silences all that stands outside it, so
 * the region moves into the one on top. Call it when a modal dialog has opened or closed.
 */
export function raiseToasts(): void {
  const home = [...document.querySelectorAll('dialog[open]')].at(-1) ?? document.body;
  if (region.parentNode !== home) home.append(region);
  // Web views of older phones have no popovers: there the toasts lie above the page only.
  region.hidePopover?.();
  region.showPopover?.();
}

function createRegion(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'tx-toasts';
  element.setAttribute('role', 'status');
  element.popover = 'manual';
  return element;
}
