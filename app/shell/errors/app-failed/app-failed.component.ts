import { filter, fromEvent, merge } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { networkBack$ } from '@app/data/loading/lasting-request';
import { placeInPage } from '@app/data/requests/addresses';
import { ContainerRoutes } from '../../container/container.routes';
import { ContainerService } from '../../container/container.service';
import { AppStartupResolver, BootstrapResolver } from '../../opening/app-startup.resolver';
import { mayLoadAnew } from '../../opening/load-anew';
import { AppRoutes } from '../../routing/routes';
import style from './app-failed.component.css';
import template from './app-failed.component.html';

/** Stands in for an event that the server does not know, or that could be neither loaded nor found on the device. */
@Component({ selector: 'txAppFailed', template, style })
export class AppFailedComponent {
  private readonly $state = inject('$state');
  private readonly container = inject(ContainerService);
  private readonly device = inject('device');
  private readonly events = inject(AppStartupResolver);
  private readonly transitions = inject('$uiRouterGlobals').successfulTransitions;
  private readonly urls = inject('$urlService');
  private before?: string;

  constructor() {
    // Who leaves for another site breaks off what loads, and "back" may show this very page again.
    const shownAgain$ = fromEvent<PageTransitionEvent>(window, 'pageshow').pipe(
      filter(({ persisted }) => persisted),
    );
    lifetime().follow(merge(networkBack$, shownAgain$), () => this.onClickRetry());
    // What the last try has asked for may still come.
    const records = inject(BootstrapResolver);
    inject('$scope').$watch(
      () => records.isHere(this.getAppUrl()),
      (isHere, before) => isHere && !before && this.onClickRetry(),
    );
  }

  /** Whoever comes by the address, as after a reload, has not tried yet: all may be well again. */
  $onInit(): void {
    const latest = this.transitions.peekTail();
    if (latest?.from().name?.startsWith(AppRoutes.APP))
      this.before = latest.params('from')['appUrl'];
    if (latest?.options().source === 'url') this.onClickRetry();
  }

  isContainer(): boolean {
    return this.container.isContainerApp();
  }

  isUnknown(): boolean {
    return this.events.isUnknown(this.getAppUrl());
  }

  /** The event that stood here before, or that of the phone build: a phone has no other way back. */
  getOther(): string | undefined {
    const own = this.isContainer() ? undefined : this.device.getNativeAppUrl();
    return [this.before, own].find((appUrl) => appUrl && appUrl !== this.getAppUrl());
  }

  /** Opens what was asked for, in the place of this screen. */
  onClickRetry(): void {
    const { appUrl, redirect } = this.$state.params as Record<string, string | undefined>;
    const place = placeInPage(redirect);
    mayLoadAnew();
    if (place) this.urls.url(place, true);
    else void this.$state.go(AppRoutes.APP, { appUrl }, { location: 'replace' });
  }

  onClickOther(): void {
    void this.$state.go(AppRoutes.APP, { appUrl: this.getOther() }, { location: 'replace' });
  }

  onClickReturnToContainer(): void {
    this.container.resetApp();
    void this.$state.go(ContainerRoutes.APP_CONTAINER);
  }

  private getAppUrl(): string {
    return this.$state.params['appUrl'] as string;
  }
}
