import { Directive, inject, outsidePage } from '@app/kit';

const OPENS_BELOW = 16;
const SHRINKS_ABOVE = 32;
/** With less to scroll, an element that gets the header's room would be back at its top, and open the header. */
const ENOUGH = 320;

/** Shrinks a card's header, the element with `flexible-header-target`, while this element is scrolled. */
@Directive({ selector: 'flexibleHeader' })
export class FlexibleHeaderDirective {
  private readonly element = inject('$element')[0]!;
  private isShrunk = false;

  constructor() {
    const follow = () => this.follow(this.element);
    outsidePage(() => this.element.addEventListener('scroll', follow, { passive: true }));
  }

  private follow({ clientHeight, scrollHeight, scrollTop }: HTMLElement): void {
    const isShrunk = this.isShrunk
      ? scrollTop >= OPENS_BELOW
      : scrollTop > SHRINKS_ABOVE && scrollHeight - clientHeight > ENOUGH;
    if (isShrunk === this.isShrunk) return;
    this.isShrunk = isShrunk;
    document
      .querySelector('[flexible-header-target]')
      ?.classList.toggle('flexible-header', isShrunk);
  }
}
