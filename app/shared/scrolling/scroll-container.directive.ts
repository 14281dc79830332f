import { debounce } from 'es-toolkit';
import { Directive, inject, lifetime, outsidePage } from '@app/kit';

const RESTORE_EVERY = 100;
const RESTORE_FOR = 5000;
const SETTLED_AFTER = 1000;

/**
 * `<div tx-scroll-container>` is the scrolling area of a screen: the attendee who comes back finds it
 * where it was. `tx-scroll-container="drawer"` scrolls beside the screen and leaves its place alone; `"own"` does so
 * where the screen finds its place again itself.
 */
@Directive({ selector: 'txScrollContainer' })
export class ScrollContainerDirective {
  private readonly element = inject('$element')[0]!;
  private readonly history = inject('$txNavigation');
  private readonly life = lifetime();
  private hasScrolled = false;
  /** How far the last try to restore came: the content may still be too short. */
  private restoredTo?: number;

  constructor() {
    this.element.classList.add('tx-scroll-container');
    const isScreen = !inject('$attrs')['txScrollContainer'];
    const isIos = inject('device').isIos();
    outsidePage(() => {
      if (isScreen) {
        this.onScroll(() => this.remember());
        const offset = this.history.getData('scrollTop') as number | undefined;
        if (offset || isIos) this.restore(offset ?? 1);
      }
      if (isIos) this.stayOffEdges();
    });
  }

  private restore(offset: number, timeLeft = RESTORE_FOR): void {
    const isOver = this.hasScrolled || timeLeft <= 0;
    // The browser must not move the area along with what is drawn above its top edge.
    this.element.style.setProperty('overflow-anchor', isOver ? null : 'none');
    if (isOver) return;
    this.element.scrollTop = offset;
    this.restoredTo = this.element.scrollTop;
    this.life.after(RESTORE_EVERY, () => this.restore(offset, timeLeft - RESTORE_EVERY));
  }

  private remember(): void {
    const { scrollTop } = this.element;
    if (scrollTop === this.restoredTo && !this.hasScrolled) return;
    this.hasScrolled = true;
    if (scrollTop !== 0) this.history.setData('scrollTop', scrollTop);
  }

  /** On iOS an area that rests on its edge drags the whole page along. */
  private stayOffEdges(): void {
    const leaveEdge = debounce(() => {
      const { scrollTop, scrollHeight, clientHeight } = this.element;
      if (scrollTop === 0) this.element.scrollTop = 1;
      else if (scrollTop + clientHeight >= scrollHeight) this.element.scrollTop -= 1;
    }, SETTLED_AFTER);
    this.onScroll(leaveEdge);
    this.life.onEnd(() => leaveEdge.cancel());
  }

  private onScroll(listener: () => void): void {
    this.element.addEventListener('scroll', listener, { passive: true });
  }
}
