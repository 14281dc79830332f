import { afterPicture, inject, lifetime } from '@app/kit';

/** Menus stay while screens change: one beside them, and one that was opened on the way. */
const MENU_IN_SIGHT = 'tx-sidebar-left > tx-sidebar-left-menu, dialog[open]';

/**
 * For what stands above other things and may be known later than they are: tells whether it has its place. What is there
 * when the screen opens has it at once; what comes later waits for the next screen, or it would push away what a
 * finger is just about to hit. Call it in a field of a component, and the answer on each digest.
 */
export function withScreen(isThere: () => boolean): () => boolean {
  const host = inject('$element')[0]!;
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
    if (transition.entering().length > 0 && !host.closest(MENU_IN_SIGHT)) open();
  });
  life.onEnd(() => {
    stop?.();
    unhook();
  });
  return () => (hasPlace = isThere() && (hasPlace || isNew));
}
