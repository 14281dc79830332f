import { Directive, inject } from '@app/kit';

/** `<button tx-menu-button>` opens the menu that stands next to it: `<div class="tx-menu" popover>`. */
@Directive({ selector: 'txMenuButton' })
export class MenuButtonDirective {
  private readonly button = inject('$element')[0] as HTMLButtonElement;

  $postLink(): void {
    opensMenu(this.button, this.button.nextElementSibling as HTMLElement);
  }
}

/** Makes a button open a menu below itself. The browser closes it at a tap beside it and with Escape. */
export function opensMenu(button: HTMLButtonElement, menu: HTMLElement): void {
  const place = () => {
    const { bottom, left, right } = button.getBoundingClientRect();
    const isMirrored = getComputedStyle(button).direction === 'rtl';
    menu.style.top = `${bottom}px`;
    menu.style.insetInlineEnd = `${isMirrored ? left : innerWidth - right}px`;
  };
  if (!('showPopover' in HTMLElement.prototype)) {
    // An iPhone 8 stays at iOS 16, which has no popovers: there the next tap closes the menu, wherever it is.
    menu.hidden = true;
    button.addEventListener('click', () => {
      if (!menu.hidden) return;
      place();
      menu.hidden = false;
      setTimeout(() => addEventListener('click', () => (menu.hidden = true), { once: true }));
    });
    return;
  }
  button.popoverTargetElement = menu;
  menu.addEventListener('beforetoggle', place);
  menu.addEventListener('click', () => menu.hidePopover());
}
