import type { TargetState, Transition } from '@uirouter/angularjs';
import { inject, Injectable } from '@app/kit';
import { inTime } from '@app/data/loading/wait';
import { ContextService } from '@app/data/storage/context.service';
import { hasScreen } from '../modules/module-types';
import { ModuleService } from '../modules/module.service';
import { Module } from '../modules/modules.models';
import '../modules/modules-fetcher.service';
import { AppResolver } from './app.resolver';
import type { Resolver } from './resolver';
import { AppRoutes, ErrorHandlingRoutes, ModulesRoutes } from './routes';

/** How long a way waits for a module that only the server may know. */
const PATIENCE = 3000;

/** What a guard may answer: another target, false to stay, or nothing to go on. */
export type Verdict = TargetState | boolean | undefined;

/** The address with which a chain of redirects began, to open it later; nothing for the event's own. */
export function askedFor(transition: Transition): string | undefined {
  const first = transition.originalTransition();
  const isBare = first.to().name === AppRoutes.APP;
  return isBare ? undefined : first.router.stateService.href(first.to(), first.params());
}

/** The screen that says so, whose RETRY opens what was asked for. */
export function noApp(transition: Transition): TargetState {
  const { appUrl } = transition.params();
  const redirect = askedFor(transition);
  return transition.router.stateService.target(ErrorHandlingRoutes.NO_APP, { appUrl, redirect });
}

/**
 * An event that could be neither loaded nor found on the device leads to the screen that says so. On a site for one
 * event, an address without its name ("/agenda") leads to that event.
 */
@Injectable()
export class NoAppGuard implements Resolver<Verdict> {
  resolve(transition: Transition): Verdict {
    const { appUrl } = transition.params();
    if (transition.to().name === ErrorHandlingRoutes.NO_APP || !appUrl) return undefined;
    console.log('NoAppGuard:resolve:start');
    // What the event's start has given: its record alone may be there without anything to show.
    const opened = transition.injector().get('urlName') as string | undefined;
    console.log('NoAppGuard app resolved to...', opened);
    console.log('NoAppGuard:resolve:end');
    if (opened === appUrl) return undefined;
    const { stateService } = transition.router;
    return opened ? stateService.target(AppRoutes.APP, { appUrl: opened }) : noApp(transition);
  }
}

/** An event's bare address opens its homepage. */
@Injectable()
export class AppHomepageResolver implements Resolver<Promise<Verdict>> {
  private readonly $log = inject('$log');
  private readonly access = inject('$txAuthAccess');
  private readonly apps = inject(AppResolver);
  private readonly context = inject(ContextService);
  private readonly modules = inject(ModuleService);

  async resolve(transition: Transition): Promise<Verdict> {
    const params = transition.params();
    const isCurrent = params['appUrl'] === this.context.getKey('app');
    if (transition.to().name !== AppRoutes.APP || !isCurrent) {
      this.$log.info('AppHomepageResolver', 'Transition cancelled');
      return undefined;
    }
    const app = await this.apps.now(transition);
    // Whoever has just signed out finds the login, not the module that still shows.
    if (!app || this.access.isLoginRequired(app)) return undefined;
    const { stateService } = transition.router;
    const module = this.modules.getFirst(app);
    if (!module) {
      // Who has just signed in on the way here has not got the event's records yet: it starts anew, with them.
      const stands = transition.retained().some(({ name }) => name === AppRoutes.APP);
      return stands ? stateService.target(AppRoutes.APP, params, { reload: true }) : undefined;
    }
    const { id } = module;
    this.$log.info('AppHomepageResolver', 'resolve', id);
    return stateService.target(ModulesRoutes.APP_MODULE, { ...params, id });
  }
}

/**
 * A module's address leads on to the screen of its type, also where it names that of another one. Old links name
 * modules that are gone, or that have no screen: they open the event.
 */
@Injectable()
export class ModuleRedirectorResolver implements Resolver<Promise<Verdict>> {
  private readonly fetcher = inject('$txModuleService');
  private readonly modules = inject(Module).cache;

  async resolve(transition: Transition): Promise<Verdict> {
    const { stateService } = transition.router;
    const params = transition.params();
    const appUrl = params['appUrl'] as string;
    const hasNone = this.modules.query({ app: appUrl }).length === 0;
    if (hasNone && !transition.options().reload) {
      // Who has just signed in on the way here has not got the event's records yet: it starts anew, with them.
      return stateService.target(transition.to().name!, params, { reload: true });
    }
    const id = parseInt(params['id'] as string, 10);
    if (!this.modules.single(id) && id) await this.fetch(appUrl, id);
    const module = this.modules.single(id);
    if (!module || !hasScreen(module.type)) return stateService.target(AppRoutes.APP, { appUrl });
    const screen = `${ModulesRoutes.APP_MODULE}.${module.type}`;
    const isThere = `${transition.to().name}.`.startsWith(`${screen}.`);
    return isThere ? undefined : stateService.target(screen, params);
  }

  private async fetch(app: string, id: number): Promise<void> {
    await inTime(this.fetcher.fetchModule(app, id), PATIENCE).catch(() => undefined);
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
