import type { Pages } from '@app/data/loading/pages';
import { Component, inject, intoPage, lifetime } from '@app/kit';
import './module-failed.component';

/** How long a page's rows take at most until they are drawn. */
const DRAWN_AFTER = 200;

/**
 * Stands below the rows of a list that comes in pages: `<tx-next-page of="$ctrl.pages">`. While there are more it asks
 * for them as soon as it is in view: when the attendee has scrolled here, and also when a screen shows so few of the
 * rows that there is nothing to scroll.
 */
@Component({
  selector: 'txNextPage',
  inputs: { of: '<' },
  template: `
    <div class="tx-progress" role="status" ng-if="$ctrl.of.more$.value && !$ctrl.of.hasFailed">
      <span class="tx-visually-hidden" translate="SHARED_LOADING_CAPS"></span>
    </div>
    <tx-module-failed ng-if="$ctrl.of.hasFailed" on-retry="$ctrl.of.next()"></tx-module-failed>
  `,
  style: 'tx-next-page { display: block; min-height: 1px; }',
})
export class NextPageComponent {
  of!: Pages<object>;
  private readonly host = inject('$element')[0]!;
  private readonly life = lifetime();

  $onInit(): void {
    const isSeen = ([entry]: IntersectionObserverEntry[]) => {
      if (entry!.isIntersecting && !this.of.hasFailed) this.of.next();
    };
    const observer = new IntersectionObserver(intoPage(isSeen));
    this.life.onEnd(() => observer.disconnect());
    this.life.follow(this.of.loading$, (isLoading) => {
      // An observer tells of changes only. Observing anew says whether there is still room.
      observer.disconnect();
      if (!isLoading) this.life.after(DRAWN_AFTER, () => observer.observe(this.host));
    });
  }
}
