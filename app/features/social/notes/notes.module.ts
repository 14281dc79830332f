import { fromEvent, merge } from 'rxjs';
import { BrowserVisibilityService } from '@app/data/device/browser-visibility.service';
import { DraftsService } from '@app/data/drafts/drafts.service';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import { angular, configure, inject, later, onRun } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { $txNote } from './notes.models';
import { lazyLoad, notesStates } from './notes.routes';

export const notesModule = angular.module('tarvix.components.notes', ['ui.router']);

configure(notesModule, () => {
  inject('$txBootstrapperProvider').auth($txNote);
  registerStates(notesStates);
});

// What was written into a note and is not saved goes out when the page is put away, and as soon as that may work again.
onRun(notesModule, () => {
  const drafts = inject(DraftsService);
  const notes = later('notesService');
  const token = inject('$txAuthToken');
  drafts.sendWith('note ', async (app, place) => {
    await afterFirstScreen();
    await lazyLoad();
    await notes().saveLeft(app, place);
  });
  const send = () => void drafts.sendLeft().catch(() => undefined);
  inject('$rootScope').$watch(() => token.getUsername(), send);
  const { isVisible$ } = inject(BrowserVisibilityService);
  merge(isVisible$, messagesMissed$, fromEvent(window, 'online')).subscribe(send);
});
