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
  button.popoverTargetElement = menu;
  menu.addEventListener('beforetoggle', () => {
    const { bottom, left, right } = button.getBoundingClientRect();
    const isMirrored = getComputedStyle(button).direction === 'rtl';
    menu.style.top = `${bottom}px`;
    menu.style.insetInlineEnd = `${isMirrored ? left : innerWidth - right}px`;
  });
  menu.addEventListener('click', () => menu.hidePopover());
}
