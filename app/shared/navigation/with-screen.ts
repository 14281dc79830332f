import { afterPicture, inject, lifetime } from '@app/kit';
import { holdTaps } from './hold-taps';

/**
 * For what stands above other things and may be known later than they are: tells whether it has its place. What is there
 * when the screen opens has it at once; what comes later waits for the next screen, or it would push away what a
 * finger is just about to hit. Call it in a field of a component, and the answer on each digest.
 */
export function withScreen(isThere: () => boolean): () => boolean {
  const life = lifetime();
  let isNew = false;
  let hasPlace = false;
  let stop: (() => void) | undefined;
  const open = () => {
    stop?.();
    isNew = true;
    stop = afterPicture(() => (isNew = false));
  };
  open();
  const unhook = inject('$transitions').onSuccess({}, (transition) => {
    // A filter or a search changes the address, too: that screen goes on.
    if (transition.entering().length > 0) open();
  });
  life.onEnd(() => {
    stop?.();
    unhook();
  });
  const around = inject('$element')[0]!.parentElement;
  return () => {
    const hadPlace = hasPlace;
    hasPlace = isThere() && (hadPlace || isNew);
    // A menu beside the screen stays while screens change: there it moves what the second of two taps would hit.
    if (hasPlace && !hadPlace && around) holdTaps(around);
    return hasPlace;
  };
}
