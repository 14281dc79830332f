import { Directive, inject, outsidePage } from '@app/kit';

const OPENS_BELOW = 16;
const SHRINKS_ABOVE = 32;

/** Shrinks a card's header, the element with `flexible-header-target`, while this element is scrolled. */
@Directive({ selector: 'flexibleHeader' })
export class FlexibleHeaderDirective {
  private readonly element = inject('$element')[0]!;
  private isShrunk = false;

  constructor() {
    const follow = () => this.follow(this.element.scrollTop);
    outsidePage(() => this.element.addEventListener('scroll', follow, { passive: true }));
  }

  private follow(offset: number): void {
    const isShrunk = this.isShrunk ? offset >= OPENS_BELOW : offset > SHRINKS_ABOVE;
    if (isShrunk === this.isShrunk) return;
    this.isShrunk = isShrunk;
    document
      .querySelector('[flexible-header-target]')
      ?.classList.toggle('flexible-header', isShrunk);
  }
}
