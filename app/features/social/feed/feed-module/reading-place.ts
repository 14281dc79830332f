/** Keeps the post that is being read where it is, while others come and go above it. */
export class ReadingPlace {
  private anchor?: { post: Element; top: number };

  constructor(private readonly area: Element) {}

  /** Before a change is drawn. */
  note(): void {
    if (this.anchor) return;
    const { top: edge } = this.area.getBoundingClientRect();
    for (const post of this.area.getElementsByTagName('tx-feed-post')) {
      const { top, bottom } = post.getBoundingClientRect();
      if (bottom <= edge) continue;
      this.anchor = { post, top };
      return;
    }
  }

  /** Once it is drawn, and before it is painted. */
  keep(): void {
    const { post, top } = this.anchor ?? {};
    this.anchor = undefined;
    const moved = post?.isConnected ? post.getBoundingClientRect().top - top! : 0;
    if (moved) this.area.scrollTop += moved;
  }

  isInSight(element: Element | null): boolean {
    if (!element) return false;
    const { top, bottom } = element.getBoundingClientRect();
    const area = this.area.getBoundingClientRect();
    return bottom > area.top && top < area.bottom;
  }
}
