import { Directive, inject, intoPage, outsidePage } from '@app/kit';

const NEAR = 400;

/** `tx-on-scroll-bottom="$ctrl.showMore()"` runs on each scroll close to the end of the content. */
@Directive({ selector: 'txOnScrollBottom' })
export class ScrollBottomDirective {
  constructor() {
    const element = inject('$element')[0]!;
    const scope = inject('$scope');
    const expression = inject('$attrs')['txOnScrollBottom'] as string;
    const run = intoPage(() => scope.$eval(expression));
    const onScroll = () => {
      const { scrollTop, scrollHeight, clientHeight } = element;
      if (scrollHeight - scrollTop - clientHeight <= NEAR) run();
    };
    outsidePage(() => element.addEventListener('scroll', onScroll, { passive: true }));
  }
}
