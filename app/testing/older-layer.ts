import { angular, KIT, withInjector, type ServiceName, type Services } from '@app/kit';
import '@app/shared/languages/translation';

interface Setup {
  /** AngularJS modules whose blocks should run. */
  modules?: string[];
  /** Stands in for real services, by name; `undefined` leaves the real one. */
  fakes?: { [K in ServiceName]?: Partial<Services[K]> | null } & Record<string, unknown>;
  /** What the address holds: for screens that stand on records. */
  params?: Record<string, unknown>;
}

/**
 * Starts AngularJS for one test, with the real classes that were imported, the English texts and
 * some fakes.
 */
export function olderLayer({ modules = [], fakes = {}, params }: Setup = {}) {
  angular.module('fakes', []).config([
    '$provide',
    ($provide: angular.auto.IProvideService) => {
      $provide.value('$rootElement', angular.element(document.body));
      if (params) $provide.value('$uiRouterGlobals', { params: { appUrl: 'demo', ...params } });
      for (const [name, fake] of Object.entries(fakes)) {
        if (fake !== undefined) $provide.value(name, fake);
      }
    },
  ]);
  const injector = angular.injector(['ng', KIT, ...modules, 'fakes'], true);
  const root = injector.get('$rootScope');
  return {
    get: <K extends ServiceName>(name: K): Services[K] => injector.get(name),
    /** Runs what reads with `inject()`, as a constructor would. */
    run: <T>(work: () => T): T => withInjector(injector, work),
    /** Runs a digest, as each event does in a running page. */
    check: () => root.$digest(),
    render(template: string, values: Record<string, unknown> = {}) {
      const scope = Object.assign(root.$new(), values);
      const element = injector.get('$compile')(template)(scope);
      root.$digest();
      const host = element[0]!;
      return {
        element,
        host,
        scope,
        /** The texts of what a selector finds, as they are read. */
        texts: (selector: string) =>
          [...host.querySelectorAll(selector)].map(({ textContent }) =>
            textContent!.replace(/\s+/g, ' ').trim(),
          ),
      };
    },
  };
}
