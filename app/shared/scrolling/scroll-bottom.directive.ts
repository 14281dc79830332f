import { Directive, inject, intoPage, outsidePage } from '@app/kit';

const NEAR = 400;

export function isNearEnd({ scrollTop, scrollHeight, clientHeight }: Element): boolean {
  return scrollHeight - scrollTop - clientHeight <= NEAR;
}

/** `tx-on-scroll-bottom="$ctrl.showMore()"` runs on each scroll close to the end of the content. */
@Directive({ selector: 'txOnScrollBottom' })
export class ScrollBottomDirective {
  constructor() {
    const element = inject('$element')[0]!;
    const scope = inject('$scope');
    const expression = inject('$attrs')['txOnScrollBottom'] as string;
    const run = intoPage(() => scope.$eval(expression));
    const onScroll = () => isNearEnd(element) && run();
    outsidePage(() => element.addEventListener('scroll', onScroll, { passive: true }));
  }
}
