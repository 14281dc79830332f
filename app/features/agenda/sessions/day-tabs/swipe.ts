import { intoPage, outsidePage, type Lifetime } from '@app/kit';

/** A swipe goes farther than a tap trembles, and clearly sideways: else the finger scrolls. */
const DISTANCE = 60;
const STEEPNESS = 0.5;

/** Tells of each sideways swipe over an element: 1 towards what comes next, -1 back. */
export function onSwipe(area: Element, life: Lifetime, swiped: (step: 1 | -1) => void): void {
  const ended = new AbortController();
  const options = { passive: true, signal: ended.signal };
  const tell = intoPage(swiped);
  let start: Touch | undefined;
  life.onEnd(() => ended.abort());
  // A touch changes nothing on the screen before it turns out to be a swipe.
  outsidePage(() => {
    area.addEventListener(
      'touchstart',
      (event) => {
        const { target, touches } = event as TouchEvent;
        // A row of tabs is moved by the same gesture.
        const isOnTabs = !!(target as Element).closest('[role=tablist]');
        start = touches.length === 1 && !isOnTabs ? touches[0] : undefined;
      },
      options,
    );
    area.addEventListener(
      'touchend',
      (event) => {
        const end = (event as TouchEvent).changedTouches[0]!;
        if (!start) return;
        const [x, y] = [end.clientX - start.clientX, end.clientY - start.clientY];
        if (Math.abs(x) < DISTANCE || Math.abs(y) > Math.abs(x) * STEEPNESS) return;
        const isForward = x < 0 === (getComputedStyle(area).direction !== 'rtl');
        tell(isForward ? 1 : -1);
      },
      options,
    );
  });
}
