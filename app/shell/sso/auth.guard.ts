import type { Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { ContextService } from '@app/data/storage/context.service';
import { AppResolver } from '../routing/app.resolver';
import { askedFor, type Verdict } from '../routing/guards';
import type { Resolver } from '../routing/resolver';
import { AppRoutes } from '../routing/routes';

/** What a state's `data` may say of its screen. */
export interface ScreenData {
  /** It shows what belongs to whoever is signed in. */
  userOnly?: boolean;
}

/** Sends visitors to the login screen, and from there to what they asked for, where event or screen need one. */
@Injectable()
export class AuthGuard implements Resolver<Promise<Verdict>> {
  private readonly $log = inject('$log');
  private readonly access = inject('$txAuthAccess');
  private readonly apps = inject(AppResolver);
  private readonly context = inject(ContextService);
  private readonly routes = inject('LoginRoutes');
  private readonly token = inject('$txAuthToken');

  async resolve(transition: Transition): Promise<Verdict> {
    const { data, name = '' } = transition.to();
    const { appUrl } = transition.params();
    const isLoginScreen = Object.values<string>(this.routes).includes(name);
    const isCurrent = appUrl === this.context.getKey('app');
    if (!name.startsWith(AppRoutes.APP) || isLoginScreen || !isCurrent) return undefined;

    const app = await this.apps.now(transition);
    const isOwnScreen = !!(data as ScreenData | undefined)?.userOnly;
    const isOpen =
      !this.access.isLoginRequired(app) &&
      !this.access.isPasscodeRequired(app) &&
      (!isOwnScreen || this.token.isAuthenticated());
    if (isOpen) return undefined;
    this.$log.info('AuthGuard', 'resolve');
    const redirect = askedFor(transition);
    return transition.router.stateService.target(this.routes.LOGIN, { appUrl, redirect });
  }
}
