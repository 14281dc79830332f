import { Directive, inject, outsidePage } from '@app/kit';

const CHOSEN = '[aria-selected=true]';

/**
 * `<button type="button" tx-tab="$ctrl.type === 'all'">` in a `role="tablist"`: the Tab key reaches the chosen one, and
 * the arrow keys choose another.
 */
@Directive({ selector: 'txTab' })
export class TabDirective {
  constructor() {
    const tab = inject('$element')[0]!;
    const scope = inject('$scope');
    tab.setAttribute('role', 'tab');
    scope.$watch(inject('$attrs')['txTab'] as string, (isChosen) =>
      tab.setAttribute('aria-selected', String(!!isChosen)),
    );
    // The chosen one may be hidden: then the Tab key reaches all others.
    const isReached = () => tab.matches(CHOSEN) || !tab.parentElement!.querySelector(CHOSEN);
    scope.$watch(isReached, (isIt) => (tab.tabIndex = isIt ? 0 : -1));
    outsidePage(() => tab.addEventListener('keydown', chooseByKey));
  }
}

function chooseByKey(event: KeyboardEvent): void {
  const tab = event.currentTarget as HTMLElement;
  const tabs = [...tab.parentElement!.querySelectorAll<HTMLElement>('[role=tab]')];
  const place = tabs.indexOf(tab);
  const forward = getComputedStyle(tab).direction === 'rtl' ? -1 : 1;
  const places: Record<string, number> = {
    ArrowRight: place + forward,
    ArrowLeft: place - forward,
    Home: 0,
    End: tabs.length - 1,
  };
  if (!(event.key in places)) return;
  event.preventDefault();
  const next = tabs[places[event.key]!];
  next?.focus();
  next?.click();
}
