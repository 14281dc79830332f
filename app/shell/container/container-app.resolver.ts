import type { TargetState, Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import type { Resolver } from '@app/shell/routing/resolver';
import { ContainerService } from './container.service';

/**
 * Who has typed an event's code before goes straight back into that event. A phone build for one event asks for none:
 * only somebody's link leads here.
 */
@Injectable()
export class ContainerAppResolver implements Resolver<TargetState | undefined> {
  private readonly $log = inject('$log');
  private readonly container = inject(ContainerService);
  private readonly device = inject('device');

  resolve(transition: Transition): TargetState | undefined {
    const own = this.container.isContainerApp() ? undefined : this.device.getNativeAppUrl();
    const appUrl = this.container.getApp() || own;
    if (!appUrl) return undefined;
    this.$log.info('ContainerAppResolver', 'resolve');
    return transition.router.stateService.target('app', { appUrl });
  }
}
