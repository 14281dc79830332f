import { inTime, wait } from '@app/data/loading/wait';
import { countTwins } from '@app/shared/navigation/browser-history';

/*
 * "Back" closes the dialog on top, and leaves the screen alone. Few browsers tell a dialog of it, so that each open one
 * stands for a step in the browser's history. The step has the screen's own address, and the router never hears of it;
 * it goes when the dialog is closed otherwise, and before the address changes.
 */

/** How long the next address waits for a step back. */
const PATIENCE = 500;
/** After so long none comes any more: a browser that is on its way elsewhere gives it up, and says nothing. */
const GIVEN_UP = 10_000;

/** The screen that the steps belong to. */
let address: string | undefined;
let leaving: Promise<void> | undefined;
let arrive = (): void => undefined;
/** Until when a step back may still come, though nothing waits for it any longer. */
let lateUntil = 0;

const openDialogs = () => [...document.querySelectorAll<HTMLDialogElement>('dialog[open]')];
/** How many dialogs the present step stands for. The browser remembers it when the page is loaded again. */
const stepsHere = () => (history.state as { dialogs?: number } | null)?.dialogs ?? 0;

/*
 * When a dialog opens while the page is being loaded again, Chromium gives the new page what the step remembers, but on the
 * screen's own entry. To go back from there would leave the screen, or the page. WebKit keeps the step.
 */
const kept = countTwins() ?? stepsHere();
if (kept < stepsHere()) history.replaceState({ dialogs: kept }, '');

/** Call it when a modal dialog has opened or closed. What it gives settles when the browser has followed. */
export function matchSteps(wanted = openDialogs().length): Promise<void> | undefined {
  if (leaving) return leaving.then(() => matchSteps(wanted));
  noteAddress();
  const surplus = stepsHere() - wanted;
  // Asked for twice, a step that is only late would lead past the screen.
  if (surplus > 0) return Date.now() < lateUntil ? undefined : leave(surplus);
  for (let step = stepsHere() + 1; step <= wanted; step++) history.pushState({ dialogs: step }, '');
  return undefined;
}

/** Wait for it before the address changes. */
export const leaveSteps = () => matchSteps(0);

/** Goes back to the same address, for a screen that stands in the history twice. Open dialogs stay on top. */
export async function leaveTwin(isTwin: () => boolean): Promise<void> {
  await leaveSteps();
  if (isTwin()) await leave(1);
  await matchSteps();
}

/** Call it when the address has changed. */
export function noteAddress(): void {
  address = location.href;
}

function leave(count: number): Promise<void> {
  lateUntil = Date.now() + GIVEN_UP;
  const arrived = new Promise<void>((resolve) => (arrive = resolve));
  leaving = inTime(arrived, PATIENCE).then(async () => {
    // AngularJS notices the other state in its next digest, and would undo an address that was set before.
    await wait(0);
    leaving = undefined;
  });
  history.go(-count);
  return leaving;
}

// Before the router, which listens from its start on.
addEventListener(
  'popstate',
  (event) => {
    const isLeaving = !!leaving;
    const isLate = !isLeaving && Date.now() < lateUntil;
    lateUntil = 0;
    arrive();
    if (isLate) {
      // The attendee has gone on meanwhile, and stays there.
      event.stopImmediatePropagation();
      if (location.href !== address) history.pushState(null, '', address);
      void matchSteps();
      return;
    }
    if (location.href !== address) return;
    const open = openDialogs();
    const surplus = stepsHere() - open.length;
    if (!isLeaving && surplus === 0) return;
    event.stopImmediatePropagation();
    if (isLeaving) return;
    // The browser's "forward" finds nothing to open again.
    if (surplus > 0) void leave(surplus);
    else open.slice(surplus).forEach((dialog) => dialog.close());
  },
  true,
);
