import type { Type as NewerType } from '@angular/core';
import { downgradeComponent } from '@angular/upgrade/static';
import type {
  IAugmentedJQuery,
  IAttributes,
  ICompileProvider,
  IFilterProvider,
  IScope,
  ITranscludeFunction,
  auto,
} from 'angular';
import { inject, nameClass, withInjector, type Token, type Type } from './inject';

interface Providers {
  $provide: auto.IProvideService;
  $compileProvider: ICompileProvider;
  $filterProvider: IFilterProvider;
}

type Register = (providers: Providers) => void;
type Injector = auto.IInjectorService;
type Class = new () => object;

const declared: Register[] = [];
const selectors = new WeakMap<object, string>();
let providers: Providers | undefined;

/**
 * Registers with the running page at once, and with each injector that starts later. So a class is
 * known as soon as its file is imported, also from a chunk that arrives when a state first needs it.
 */
function declare(register: Register): void {
  declared.push(register);
  if (providers) register(providers);
}

export function registerDeclared(current: Providers): void {
  providers = current;
  for (const register of declared) register(current);
}

/** A single AngularJS service, found by its class and, when given, by its name. */
export function Injectable(name?: string) {
  return (type: Class): void => {
    const token = nameClass(type, name);
    declare(({ $provide }) =>
      $provide.factory(token, [
        '$injector',
        (injector: Injector) => withInjector(injector, () => new type()),
      ]),
    );
  };
}

/** Registers a value or the result of a function under a name, for what is not a class. */
export function provide<T>(name: string, create: () => T): Token<T> {
  declare(({ $provide }) =>
    $provide.factory(name, ['$injector', (injector: Injector) => withInjector(injector, create)]),
  );
  return { token: name };
}

/** A constant, which configuration blocks may read too. */
export function constant<T>(name: string, value: T): T {
  declare(({ $provide }) => $provide.constant(name, value));
  return value;
}

/**
 * A service with a configuration side: `inject('NAMEProvider')` in `configure()` gives an instance of
 * the class, whose `$get()` makes the service.
 */
export function Configurable(name: string) {
  return (type: new () => { $get(): unknown }): void => {
    // AngularJS calls this with `new`, which an arrow function does not bear.
    function create(injector: Injector) {
      const provider = withInjector(injector, () => new type());
      const $get = (services: Injector) =>
        withInjector(services, () => type.prototype.$get.call(provider));
      return Object.assign(provider, { $get: ['$injector', $get] });
    }
    declare(({ $provide }) => $provide.provider(name, ['$injector', create] as never));
  };
}

interface ElementOptions {
  /** The camel-case name: `txSessionList` is the element `tx-session-list`. */
  selector: string;
  /** Inputs by field name: '<' a value, '@' a text, '&' an expression to call; '<?' when optional. */
  inputs?: Record<string, string>;
  /** Parent controllers by field name, e.g. `{ txApp: '^txApp' }`. */
  require?: Record<string, string>;
}

export interface ComponentOptions extends ElementOptions {
  template?: string;
  /** Joins the page once, with the chunk of its component. */
  style?: string;
  transclude?: boolean | Record<string, string>;
}

export interface DirectiveOptions extends ElementOptions {
  restrict?: 'A' | 'E' | 'EA';
  priority?: number;
  /** Leaves out what stands on the same element with a lower priority, and what stands inside. */
  terminal?: boolean;
  /** true: a scope of its own that inherits; false (default): the surrounding one. */
  scope?: boolean;
}

export function Component(options: ComponentOptions) {
  return (type: Class): void => {
    nameClass(type);
    selectors.set(type, options.selector);
    if (options.style) addStyle(options.style);
    declare(({ $compileProvider }) =>
      $compileProvider.component(options.selector, {
        template: options.template ?? '',
        bindings: options.inputs,
        require: options.require,
        transclude: options.transclude,
        controller: controllerOf(type),
      }),
    );
  };
}

/** The camel-case name of an AngularJS component's element; nothing for other classes. */
export function selectorOf(type: object): string | undefined {
  return selectors.get(type);
}

export function Directive(options: DirectiveOptions) {
  return (type: Class): void => {
    nameClass(type);
    declare(({ $compileProvider }) =>
      $compileProvider.directive(options.selector, () => ({
        restrict: options.restrict ?? 'A',
        priority: options.priority ?? 0,
        terminal: options.terminal,
        scope: options.scope ?? false,
        bindToController: options.inputs ?? {},
        require: options.require,
        controller: controllerOf(type),
      })),
    );
  };
}

/** An AngularJS filter: `{{ value | name }}` calls `transform`. */
export function Pipe({ name, pure = true }: { name: string; pure?: boolean }) {
  return (type: new () => { transform(...args: never[]): unknown }): void => {
    nameClass(type, `${name}Filter`);
    declare(({ $filterProvider }) =>
      // The typings know the form for several filters only.
      $filterProvider.register({
        [name]: [
          '$injector',
          (injector: Injector) => {
            const pipe = withInjector(injector, () => new type());
            const filter = (...args: never[]) => pipe.transform(...args);
            return Object.assign(filter, { $stateful: !pure });
          },
        ],
      } as never),
    );
  };
}

/** Makes a controller outside of a component, with what AngularJS offers to it. */
function controllerOf(type: Class) {
  const create = (
    injector: Injector,
    $scope: IScope,
    $element: IAugmentedJQuery,
    $attrs: IAttributes,
    $transclude: ITranscludeFunction,
  ) => withInjector(injector, () => new type(), { $scope, $element, $attrs, $transclude });
  return ['$injector', '$scope', '$element', '$attrs', '$transclude', create];
}

const styles: string[] = [];

/** All that one script brings goes into the page together: each addition makes the browser look at the page anew. */
function addStyle(text: string): void {
  if (styles.push(text) > 1) return;
  queueMicrotask(() => {
    const style = document.createElement('style');
    style.textContent = styles.splice(0).join('\n');
    document.head.append(style);
  });
}

/** Gives an Angular service a name in AngularJS, too. */
export function publish<T>(name: string, type: Type<T>): void {
  declare(({ $provide }) =>
    $provide.factory(name, [
      '$injector',
      (injector: Injector) => withInjector(injector, () => inject(type)),
    ]),
  );
}

/**
 * Makes an Angular component an element of AngularJS. Its inputs are bound as there:
 * `<tx-clock [zone]="$ctrl.zone">`.
 */
export function publishComponent(selector: string, component: Type<unknown>): void {
  const create = downgradeComponent({ component: component as NewerType<unknown> });
  declare(({ $compileProvider }) => $compileProvider.directive(selector, create));
}
