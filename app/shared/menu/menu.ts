import { Directive, inject } from '@app/kit';

/** `<button tx-menu-button>` opens the menu that stands next to it: `<div class="tx-menu">`. */
@Directive({ selector: 'txMenuButton' })
export class MenuButtonDirective {
  private readonly button = inject('$element')[0] as HTMLButtonElement;

  $postLink(): void {
    opensMenu(this.button, this.button.nextElementSibling as HTMLElement);
  }
}

/**
 * Makes a button open a menu below itself. The next tap closes it, wherever it is, and so does Escape: a popover of the
 * browser's own stays open on iPhones before iOS 18.3.
 */
export function opensMenu(button: HTMLButtonElement, menu: HTMLElement): void {
  let open: AbortController | undefined;
  const close = () => {
    open?.abort();
    if (menu.contains(document.activeElement)) button.focus();
    menu.hidden = true;
    button.ariaExpanded = 'false';
  };
  const isInside = ({ target }: Event) =>
    [button, menu].some((part) => part.contains(target as Node));

  close();
  menu.addEventListener('click', close);
  button.addEventListener('click', () => {
    if (!menu.hidden) {
      close();
      return;
    }
    const { bottom, left, right } = button.getBoundingClientRect();
    const isMirrored = getComputedStyle(button).direction === 'rtl';
    menu.style.top = `${bottom}px`;
    menu.style.insetInlineEnd = `${isMirrored ? left : innerWidth - right}px`;
    menu.hidden = false;
    button.ariaExpanded = 'true';
    open = new AbortController();
    // An iPhone tells of no click where there is nothing to press.
    addEventListener('pointerdown', (event) => isInside(event) || close(), open);
    addEventListener('keydown', ({ key }) => key === 'Escape' && close(), open);
  });
}
