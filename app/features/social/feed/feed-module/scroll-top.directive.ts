import { Directive, inject, intoPage, outsidePage } from '@app/kit';

const NEAR = 200;

export function isNearStart({ scrollTop }: Element): boolean {
  return scrollTop <= NEAR;
}

/** `tx-on-scroll-top="$ctrl.showEarlier()"` runs on each scroll close to the start of the content. */
@Directive({ selector: 'txOnScrollTop' })
export class ScrollTopDirective {
  constructor() {
    const element = inject('$element')[0]!;
    const scope = inject('$scope');
    const expression = inject('$attrs')['txOnScrollTop'] as string;
    const run = intoPage(() => scope.$eval(expression));
    const onScroll = () => isNearStart(element) && run();
    outsidePage(() => element.addEventListener('scroll', onScroll, { passive: true }));
  }
}
