import { holdOpened } from '../navigation/hold-taps';
import { matchSteps } from './back-steps';
import { partOnTop, raiseToasts } from './toasts';

/** Call it when a modal dialog has opened or closed: a finger may still be on its way to what lay there before. */
export function topLayerChanged(): void {
  holdOpened(partOnTop());
  raiseToasts();
  void matchSteps();
}
