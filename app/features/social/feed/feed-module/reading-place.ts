import { holdTaps } from '@app/shared/navigation/hold-taps';

interface Place {
  post: Element;
  /** In pixels below the area's upper edge. */
  top: number;
}

/** Keeps the post that is being read where it is, while others come and go above it. */
export class ReadingPlace {
  private noted?: Place;

  constructor(private readonly area: Element) {}

  find(): Place | undefined {
    for (const post of this.area.getElementsByTagName('tx-feed-post')) {
      const top = this.getTop(post);
      if (top + post.clientHeight > 0) return { post, top };
    }
    return undefined;
  }

  /** Before a change is drawn. */
  note(): void {
    this.noted ??= this.find();
  }

  /** Once it is drawn, and before it is painted. */
  keep(): void {
    if (this.noted?.post.isConnected) this.moveTo(this.noted);
    this.noted = undefined;
  }

  /** For a new list, which is read from its start. */
  goToTop(): void {
    this.noted = undefined;
    this.area.scrollTop = 0;
    holdTaps(this.area);
  }

  /** Tells whether there is enough around the post to have it there. */
  moveTo({ post, top }: Place): boolean {
    const moved = this.getTop(post) - top;
    if (moved) this.area.scrollTop += moved;
    return Math.abs(this.getTop(post) - top) < 1;
  }

  isInSight(element: Element | null): boolean {
    const top = element ? this.getTop(element) : NaN;
    return top < this.area.clientHeight && top + element!.clientHeight > 0;
  }

  private getTop(element: Element): number {
    return element.getBoundingClientRect().top - this.area.getBoundingClientRect().top;
  }
}
