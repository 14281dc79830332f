import type { Transition } from '@uirouter/angularjs';
import { inject, outsidePage } from '@app/kit';
import { focusOn } from '@app/shared/navigation/lost-focus';

/**
 * What was pressed often goes: a screen with the next one, a row with its record. The focus would be nowhere then: who
 * hears the page is told nothing, and the keyboard begins with the bar again. It goes to the new screen's heading, or to
 * what stands where the other thing stood.
 */
export function leadFocus(): void {
  /** Where it was last in the page itself. */
  let focused: HTMLElement | undefined;
  /** When the way to the next screen began. */
  let pressed: Element | null = null;
  let heading: Element | null = null;
  let isHeadingNext = false;

  const note = ({ target }: Event) => {
    // A dialog gives it back.
    if ((target as Element).closest('dialog')) return;
    focused = isFree() ? undefined : (document.activeElement as HTMLElement);
  };
  const follow = (changes: MutationRecord[]) => {
    if (focused && !focused.isConnected) {
      // Below an open dialog nothing takes it: the heading waits.
      isHeadingNext ||= !isFree() || !placesOf(focused, changes).some(focusOn);
      focused = undefined;
    } else if (focused && isFree()) {
      // Buttons are switched off while they work, and lose it by that.
      const isSwitched = ({ type, target }: MutationRecord) =>
        type === 'attributes' && target.contains(focused!);
      if (changes.some(isSwitched)) focusOn(focused);
    }
    if (isHeadingNext) isHeadingNext = !leadToHeading(pressed);
  };
  outsidePage(() => {
    for (const type of ['focusin', 'click']) addEventListener(type, note, true);
    new MutationObserver(follow).observe(document.body, {
      attributeFilter: ['disabled'],
      characterData: true,
      childList: true,
      subtree: true,
    });
  });

  const transitions = inject('$transitions');
  transitions.onStart({}, (transition) => {
    if (isNextScreen(transition)) [pressed, heading] = [document.activeElement, getHeading()];
  });
  transitions.onSuccess({}, (transition) => {
    if (!isNextScreen(transition)) return;
    const { activeElement } = document;
    const isInScreen = !!activeElement?.closest('main');
    // The screen has a better place, or only a part of it is another one.
    const isInUse = isInScreen && (activeElement !== pressed || getHeading() === heading);
    isHeadingNext = !isInUse;
    // The screen before must not stay in memory.
    [pressed, heading] = [activeElement, null];
  });
}

/** A search changes the address, too; and the first screen is read from its top. */
const isNextScreen = (transition: Transition) =>
  transition.entering().length > 0 && !!transition.from().name;
const isFree = () => !document.activeElement || document.activeElement === document.body;
const getHeading = () => document.querySelector<HTMLElement>('main h1');

/** Tells whether that is settled: the heading may come with its record, and an open dialog gives the focus back. */
function leadToHeading(pressed: Element | null): boolean {
  const { activeElement } = document;
  if (activeElement?.closest('dialog')) return false;
  if (!isFree() && activeElement !== pressed) return true;
  const heading = getHeading();
  return !!heading?.textContent?.trim() && focusOn(heading);
}

/** The row beside one that has gone, or what came instead. A screen that is drawn anew has its heading. */
function placesOf(gone: Element, changes: MutationRecord[]): HTMLElement[] {
  const holds = (node: Node) => node.contains(gone);
  const change = changes.find(({ removedNodes }) => [...removedNodes].some(holds));
  const part = change && ([...change.removedNodes].find(holds) as Element);
  if (!part || part.matches('h1, :has(h1)')) return [];
  const around = change.target as Element;
  const before = change.previousSibling as Element | null;
  const next = before ? before.nextElementSibling : around.firstElementChild;
  const last = next ? next.previousElementSibling : around.lastElementChild;
  const rows = [next, last].filter((row) => row?.localName === part.localName) as HTMLElement[];
  const came = changes
    .filter(({ target }) => target.contains(around))
    .flatMap(({ addedNodes }) => [...addedNodes].filter((node) => node instanceof HTMLElement));
  if (part.localName !== 'button') return [...rows, ...came];
  return [...came, ...rows].map((place) => place.querySelector('button') ?? place);
}
