import type { TargetState, Transition } from '@uirouter/angularjs';
import { filter, firstValueFrom } from 'rxjs';
import { inject, Injectable } from '@app/kit';
import type { AppRecord } from '@app/data/app/app.models';
import { ContextService } from '@app/data/storage/context.service';
import { ModuleResolver } from '../modules/module.resolvers';
import { AppResolver } from './app.resolver';
import type { Resolver } from './resolver';
import { AppRoutes, ErrorHandlingRoutes, ModulesRoutes } from './routes';

/** What a guard may answer: another target, false to stay, or nothing to go on. */
export type Verdict = TargetState | boolean | undefined;

/** The event's first screen, given as a module's record or as its id. */
export function homepageId(app?: Pick<AppRecord, 'homepage'>): number | undefined {
  const homepage = app?.homepage;
  return typeof homepage === 'object' ? homepage?.id : homepage;
}

/** Hides the splash once an event, or the screen that says why there is none, is entered. */
@Injectable()
export class AppOnenterResolver implements Resolver<void> {
  private readonly splash = inject('$txSplashscreen');

  resolve(): void {
    this.splash.hide();
  }
}

/** An event that could be neither loaded nor found on the device leads to the screen that says so. */
@Injectable()
export class NoAppGuard implements Resolver<Promise<Verdict>> {
  private readonly apps = inject(AppResolver);

  async resolve(transition: Transition): Promise<Verdict> {
    const { appUrl } = transition.params();
    if (transition.to().name === ErrorHandlingRoutes.NO_APP || !appUrl) return undefined;
    console.log('NoAppGuard:resolve:start');
    const app = await this.apps.now(transition);
    console.log('NoAppGuard app resolved to...', appUrl);
    console.log('NoAppGuard:resolve:end');
    if (app) return undefined;
    return transition.router.stateService.target(ErrorHandlingRoutes.NO_APP, { appUrl });
  }
}

/** An event's bare address opens its homepage. */
@Injectable()
export class AppHomepageResolver implements Resolver<Promise<Verdict>> {
  private readonly $log = inject('$log');
  private readonly apps = inject(AppResolver);
  private readonly context = inject(ContextService);

  async resolve(transition: Transition): Promise<Verdict> {
    const params = transition.params();
    const isCurrent = params['appUrl'] === this.context.getKey('app');
    if (transition.to().name !== AppRoutes.APP || !isCurrent) {
      this.$log.info('AppHomepageResolver', 'Transition cancelled');
      return undefined;
    }
    const id = homepageId(await this.apps.now(transition));
    if (id === undefined) return undefined;
    this.$log.info('AppHomepageResolver', 'resolve', id);
    return transition.router.stateService.target(ModulesRoutes.APP_MODULE, { ...params, id });
  }
}

/** A module's address leads on to the screen of its type, once the module is known. */
@Injectable()
export class ModuleRedirectorResolver implements Resolver<Promise<Verdict>> {
  private readonly modules = inject(ModuleResolver);

  async resolve(transition: Transition): Promise<Verdict> {
    const module = await firstValueFrom(this.modules.resolve(transition).pipe(filter(Boolean)));
    if (transition.to().name !== ModulesRoutes.APP_MODULE) return undefined;
    const name = `${ModulesRoutes.APP_MODULE}.${module.type}`;
    return transition.router.stateService.target(name, transition.params());
  }
}

/** Opening the module that is on show keeps its screen. */
@Injectable()
export class ModuleParentProtectionResolver implements Resolver<Verdict> {
  resolve(transition: Transition): Verdict {
    const [from, to] = [transition.params('from'), transition.params('to')];
    // Another event's module may bear the same id.
    const isSameModule = from['id'] === to['id'] && from['appUrl'] === to['appUrl'];
    const isInModule = transition.from().name?.includes(ModulesRoutes.APP_MODULE);
    const stays = transition.to().name === ModulesRoutes.APP_MODULE && isInModule && isSameModule;
    return stays ? false : undefined;
  }
}

@Injectable()
export class RedirectResolver implements Resolver {
  private readonly $log = inject('$log');

  resolve(transition: Transition): unknown {
    const { redirect } = transition.params();
    if (redirect) return redirect;
    this.$log.info('RedirectResolver', 'resolve');
    return transition.router.stateService.target(AppRoutes.APP);
  }
}
