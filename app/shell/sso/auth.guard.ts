import type { Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { ContextService } from '@app/data/storage/context.service';
import { AppResolver } from '../routing/app.resolver';
import type { Verdict } from '../routing/guards';
import type { Resolver } from '../routing/resolver';

/** Sends visitors of an event that needs a login or a passcode to the login screen. */
@Injectable()
export class AuthGuard implements Resolver<Promise<Verdict>> {
  private readonly $log = inject('$log');
  private readonly access = inject('$txAuthAccess');
  private readonly apps = inject(AppResolver);
  private readonly context = inject(ContextService);
  private readonly routes = inject('LoginRoutes');

  async resolve(transition: Transition): Promise<Verdict> {
    const { name = '' } = transition.to();
    const params = transition.params();
    const isLoginScreen = Object.values<string>(this.routes).includes(name);
    const isCurrent = params['appUrl'] === this.context.getKey('app');
    if (!name.includes('app') || isLoginScreen || !isCurrent) return undefined;

    const app = await this.apps.now(transition);
    if (!this.access.isLoginRequired(app) && !this.access.isPasscodeRequired(app)) return undefined;
    this.$log.info('AuthGuard', 'resolve');
    return transition.router.stateService.target(this.routes.LOGIN, params);
  }
}
