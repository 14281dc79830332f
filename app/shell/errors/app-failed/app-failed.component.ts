import { Component, inject } from '@app/kit';
import { ContainerRoutes } from '../../container/container.routes';
import { ContainerService } from '../../container/container.service';
import { AppRoutes } from '../../routing/routes';
import style from './app-failed.component.css';
import template from './app-failed.component.html';

/** Stands in for an event that could be neither loaded nor found on the device. */
@Component({ selector: 'txAppFailed', template, style })
export class AppFailedComponent {
  private readonly $state = inject('$state');
  private readonly container = inject(ContainerService);

  isContainer(): boolean {
    return this.container.isContainerApp();
  }

  onClickRetry(): void {
    void this.$state.go(AppRoutes.APP, { appUrl: this.$state.params['appUrl'] });
  }

  onClickReturnToContainer(): void {
    this.container.resetApp();
    void this.$state.go(ContainerRoutes.APP_CONTAINER);
  }
}
