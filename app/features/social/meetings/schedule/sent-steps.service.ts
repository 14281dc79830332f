import { inject, Injectable } from '@app/kit';

/**
 * Once a meeting is sent, the steps that led to it are empty, and no page can take them out of the browser's history:
 * "back" passes over them, and the router never hears of it.
 */
@Injectable()
export class SentStepsService {
  private readonly $location = inject('$location');
  private readonly $state = inject('$state');
  private readonly steps = inject('MeetingsRoutes').MEETINGS_SCHEDULE;
  private isPassing = false;

  /** From now on, for as long as the page is open. */
  passOver(): void {
    addEventListener('popstate', this.pass, true);
  }

  private readonly pass = (event: PopStateEvent): void => {
    const shown = this.$location.absUrl();
    const { pathname } = new URL(this.$state.href(this.steps), shown);
    const isStep = location.pathname.startsWith(`${pathname}/`);
    // The screen before them may be the one on show, as that of a meeting that was changed.
    const isShown = this.isPassing && location.href === shown;
    this.isPassing = (isStep && !this.$state.includes(this.steps)) || isShown;
    if (!this.isPassing) return;
    event.stopImmediatePropagation();
    history.replaceState(null, '', shown);
    history.back();
  };
}
