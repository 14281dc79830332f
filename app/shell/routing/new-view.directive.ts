import { Directive, inject } from '@app/kit';
import { holdOpened } from '@app/shared/navigation/hold-taps';

/** Each new screen, and each part of one that changes with the address: a finger may be on its way to the one before. */
@Directive({ selector: 'uiView', restrict: 'E' })
export class NewViewDirective {
  constructor() {
    holdOpened(inject('$element')[0]!);
  }
}
