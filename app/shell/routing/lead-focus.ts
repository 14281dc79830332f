import type { Transition } from '@uirouter/angularjs';
import { afterPicture, inject, outsidePage } from '@app/kit';
import { focusOn } from '@app/shared/navigation/lost-focus';

/**
 * What was pressed often goes: a screen with the next one, a row with its record. The focus would be nowhere then: who
 * hears the page is told nothing, and the keyboard begins with the bar again. It goes to the new screen's heading, after
 * "back" to the row that had led away, or to what stands where the other thing stood.
 */
export function leadFocus(): void {
  /** Where it was last. */
  let focused: HTMLElement | undefined;
  /** When the way to the next screen began. */
  let pressed: Element | null = null;
  let heading: Element | null = null;
  let isHeadingNext = false;
  /** The address that "back" has left. */
  let left: string | null = null;

  const note = () => {
    focused = isFree() ? undefined : (document.activeElement as HTMLElement);
  };
  const follow = (changes: MutationRecord[]) => {
    if (focused && !focused.isConnected) {
      // Below an open dialog nothing takes it: the heading waits.
      const gone = focused;
      focused = undefined;
      isHeadingNext ||= !isFree() || !placesOf(gone, changes).some(focusOn);
    } else if (focused && isFree()) {
      // Buttons are switched off while they work, and lose it by that.
      const isSwitched = ({ type, target }: MutationRecord) =>
        type === 'attributes' && target.contains(focused!);
      if (changes.some(isSwitched)) focusOn(focused);
    }
    if (!isHeadingNext || !leadToHeading(pressed, left)) return;
    isHeadingNext = false;
    const row = left;
    // A list may draw it behind the first picture.
    if (row) afterPicture(() => leadToHeading(getHeading(), row));
    left = null;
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

  const $state = inject('$state');
  const transitions = inject('$transitions');
  transitions.onStart({}, (transition) => {
    if (!isNextScreen(transition)) return;
    [pressed, heading] = [document.activeElement, getHeading()];
    const isBack = transition.options().source === 'url';
    left = isBack ? $state.href(transition.from(), transition.params('from')) : null;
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
/** Where a screen has failed, that is said in its place. */
const getHeading = () =>
  document.querySelector<HTMLElement>('main h1') ??
  document.querySelector<HTMLElement>('main [role=alert]');

/** Tells whether that is settled: the heading may come with its record, and an open dialog gives the focus back. */
function leadToHeading(pressed: Element | null, left: string | null): boolean {
  const { activeElement } = document;
  if (activeElement?.closest('dialog')) return false;
  if (!isFree() && activeElement !== pressed) return true;
  const row = left && document.querySelector<HTMLElement>(`main a[href="${left}"]`);
  if (row && focusOn(row)) return true;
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
    // What comes beside the whole page, as a toast, tells itself.
    .filter(({ target }) => target.contains(around) && target !== document.body)
    .flatMap(({ addedNodes }) => [...addedNodes].filter((node) => node instanceof HTMLElement));
  const isButton = part.localName === 'button';
  const places = isButton ? [...came, ...rows] : [...rows, ...came];
  // What has no role is told by its heading only.
  const told = isButton ? 'h1, h2, h3, button' : 'h1, h2, h3';
  return places.map((place) => place.querySelector(told) ?? place);
}
