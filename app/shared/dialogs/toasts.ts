import { outsidePage } from '@app/kit';

/** What a toast may not hide, with what was just pressed: the bars at a screen's lower end, and what was typed. */
const IN_USE = [
  '.tx-foot, .tx-tab-bar, .tx-dialog-actions',
  ':is(input, textarea).ng-dirty',
  ':is(input, textarea, select, button):focus',
].join();

/** The class of every toast, and the only one of those that say what goes on. */
const NOTICE = 'tx-toast';

/** The room between toasts and what they keep clear of, in pixels. */
const GAP = 8;

const region = createRegion();
let frame = 0;

/** A button that is switched off while it sends has lost the focus by the time that something is told. */
let pressed: Element | null = null;
addEventListener('click', ({ target }) => (pressed = (target as Element).closest('button')), true);

/** Shows a text at the page's lower end for a while; the promise settles when it has gone. */
export function showToast(text: string, style: string, milliseconds: number): Promise<void> {
  const toast = document.createElement('div');
  toast.className = `${NOTICE} ${style}`.trim();
  toast.dir = 'auto';
  toast.textContent = text;
  for (const other of [...region.children]) {
    // Many requests often fail alike: that is said once. What was only going on has ended.
    if (other.isEqualNode(toast) || other.className === NOTICE) other.remove();
  }
  raiseToasts();
  region.append(toast);
  outsidePage(keepClear);
  return new Promise((resolve) => {
    setTimeout(() => {
      toast.remove();
      resolve();
    }, milliseconds);
  });
}

/** The modal dialog that opened last, else the page. */
export const partOnTop = () =>
  [...document.querySelectorAll('dialog[open]')].at(-1) ?? document.body;

/**
 * Keeps toasts in sight and audible: a modal dialog covers and silences all that stands outside it, so
 * the region moves into the one on top.
 */
export function raiseToasts(): void {
  const home = partOnTop();
  if (region.parentNode !== home) home.append(region);
  // Web views of older phones have no popovers: there the toasts lie above the page only.
  region.hidePopover?.();
  region.showPopover?.();
}

/** The bars, the phone's keyboard and the screen itself may change while a toast shows. */
function keepClear(): void {
  cancelAnimationFrame(frame);
  if (!region.firstChild) return;
  const page = document.documentElement.clientHeight;
  const { offsetTop, height } = window.visualViewport ?? { offsetTop: 0, height: page };
  const room = region.offsetHeight + 2 * GAP;
  let floor = offsetTop + height;
  const inUse = [...document.querySelectorAll(IN_USE), ...(pressed?.isConnected ? [pressed] : [])];
  const places = inUse.map((used) => used.getBoundingClientRect());
  for (const { top, bottom } of places.sort((a, b) => b.bottom - a.bottom)) {
    if (top < floor && bottom > floor - room) floor = Math.max(top, offsetTop + room);
  }
  region.style.setProperty('--floor', `${page - floor}px`);
  frame = requestAnimationFrame(keepClear);
}

function createRegion(): HTMLElement {
  const element = document.createElement('div');
  element.className = 'tx-toasts';
  element.setAttribute('role', 'status');
  element.setAttribute('popover', 'manual');
  return element;
}
