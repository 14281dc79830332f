import { filter, fromEvent, merge } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { placeInPage } from '@app/data/requests/addresses';
import { ContainerRoutes } from '../../container/container.routes';
import { ContainerService } from '../../container/container.service';
import { mayLoadAnew } from '../../opening/load-anew';
import { AppRoutes } from '../../routing/routes';
import style from './app-failed.component.css';
import template from './app-failed.component.html';

/** Stands in for an event that could be neither loaded nor found on the device. */
@Component({ selector: 'txAppFailed', template, style })
export class AppFailedComponent {
  private readonly $state = inject('$state');
  private readonly container = inject(ContainerService);
  private readonly transitions = inject('$uiRouterGlobals').successfulTransitions;
  private readonly urls = inject('$urlService');

  constructor() {
    // Who leaves for another site breaks off what loads, and "back" may show this very page again.
    const shownAgain$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
      filter(({ persisted }) => persisted),
    );
    lifetime().follow(merge(fromEvent(window, 'online'), shownAgain$), () => this.onClickRetry());
  }

  /** Whoever comes by the address, as after a reload, has not tried yet: all may be well again. */
  $onInit(): void {
    if (this.transitions.peekTail()?.options().source === 'url') this.onClickRetry();
  }

  isContainer(): boolean {
    return this.container.isContainerApp();
  }

  /** Opens what was asked for, in the place of this screen. */
  onClickRetry(): void {
    const { appUrl, redirect } = this.$state.params as Record<string, string | undefined>;
    const place = placeInPage(redirect);
    mayLoadAnew();
    if (place) this.urls.url(place, true);
    else void this.$state.go(AppRoutes.APP, { appUrl }, { location: 'replace' });
  }

  onClickReturnToContainer(): void {
    this.container.resetApp();
    void this.$state.go(ContainerRoutes.APP_CONTAINER);
  }
}
