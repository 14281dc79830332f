import angular, {
  type ICompileProvider,
  type IFilterProvider,
  type IModule,
  type auto,
} from 'angular';
import { registerDeclared } from './declare';
import { withInjector } from './inject';

/** Import it from the kit: each file that imports the package itself gets a copy of all its functions made. */
export { angular };

/** What every AngularJS application requires first: it registers the classes declared with the kit. */
export const KIT = angular.module('kit', ['ng']).config([
  '$provide',
  '$compileProvider',
  '$filterProvider',
  (
    $provide: auto.IProvideService,
    $compileProvider: ICompileProvider,
    $filterProvider: IFilterProvider,
  ) => {
    // Elements and attributes only: to look for them in classes and comments, too, costs each template.
    $compileProvider.cssClassDirectivesEnabled(false);
    $compileProvider.commentDirectivesEnabled(false);
    // "geo:" opens an Android phone's maps. An iPhone's page lies at "app:", and with it what is typed without a scheme.
    const trusted = /^\s*(https?|s?ftp|mailto|tel|file|geo|app):/;
    $compileProvider.aHrefSanitizationTrustedUrlList(trusted);
    registerDeclared({ $provide, $compileProvider, $filterProvider });
  },
]).name;

/** A configuration block, in which `inject()` gives providers and constants. */
export function configure(module: IModule, block: () => void): IModule {
  return module.config([
    '$injector',
    (injector: auto.IInjectorService) => withInjector(injector, block),
  ]);
}

/** A run block, in which `inject()` gives services. */
export function onRun(module: IModule, block: () => void): IModule {
  return module.run([
    '$injector',
    (injector: auto.IInjectorService) => withInjector(injector, block),
  ]);
}
