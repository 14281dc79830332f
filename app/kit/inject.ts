import type { auto } from 'angular';

/**
 * Everything that can be asked for by name. Each service adds its own line beside its class:
 *
 *   declare module '@app/kit' { interface Services { $txToast: ToastService } }
 */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- AngularJS's own names are added in framework.ts, the others beside each service
export interface Services {}

export type ServiceName = keyof Services & string;

/** What `provide()` gives back: a key for a service that is no class. */
export interface Token<T> {
  readonly token: string;
  readonly type?: T;
}

/** A class that is looked up by itself: one of ours, or an Angular service. */
export type Type<T> = abstract new (...args: never[]) => T;

type Wanted = string | Token<unknown> | Type<unknown>;
type Injector = Pick<auto.IInjectorService, 'get' | 'has'>;

/** Angular's injector, as the bridge registers it in AngularJS. */
const NEWER_INJECTOR = '$$angularInjector';

const names = new WeakMap<object, string>();
let current: { injector: Injector; locals: Record<string, unknown> } | undefined;
let unnamed = 0;

/** Gives a class the name under which AngularJS's injector knows it. */
export function nameClass(type: object, name = `kit:${++unnamed}`): string {
  names.set(type, name);
  return name;
}

/** Runs `work` while `inject()` reads from this injector; `locals` go first. */
export function withInjector<T>(
  injector: Injector,
  work: () => T,
  locals: Record<string, unknown> = {},
): T {
  const outer = current;
  current = { injector, locals };
  try {
    return work();
  } finally {
    current = outer;
  }
}

/**
 * Gives a service, by name or by class. It works only while a class of the kit is constructed, in
 * `configure()` and `onRun()`: there an injector is current.
 */
export function inject<K extends ServiceName>(name: K): Services[K];
export function inject<T>(token: Token<T>): T;
export function inject<T>(type: Type<T>): T;
export function inject(wanted: Wanted): unknown {
  if (!current) {
    throw new Error(
      `inject(${label(wanted)}) was called too late: call it in a field or constructor of a class of the kit, or take later(${label(wanted)}).`,
    );
  }
  return read(current.injector, wanted, current.locals);
}

/**
 * Gives a function that looks the service up when it is needed. For what is created before its
 * neighbours (interceptors, the exception handler): `inject()` there ends in a circular dependency.
 */
export function later<K extends ServiceName>(name: K): () => Services[K];
export function later<T>(token: Token<T>): () => T;
export function later<T>(type: Type<T>): () => T;
export function later(wanted: Wanted): () => unknown {
  if (!current)
    throw new Error(`later(${label(wanted)}) needs a current injector, as inject() does.`);
  const { injector } = current;
  return () => read(injector, wanted, {});
}

function read(injector: Injector, wanted: Wanted, locals: Record<string, unknown>) {
  if (typeof wanted === 'object') return injector.get(wanted.token);
  if (typeof wanted === 'string') {
    if (Object.hasOwn(locals, wanted)) return locals[wanted];
    if (!injector.has(wanted)) {
      throw new Error(`No service '${wanted}': nobody has imported the file that declares it.`);
    }
    return injector.get(wanted);
  }
  const name = names.get(wanted);
  if (name && injector.has(name)) return injector.get(name);
  if ('ɵprov' in wanted || 'ɵfac' in wanted) {
    return injector.get<{ get(type: unknown): unknown }>(NEWER_INJECTOR).get(wanted);
  }
  throw new Error(`No service ${label(wanted)}: give its class @Injectable() of the kit.`);
}

function label(wanted: Wanted): string {
  if (typeof wanted === 'string') return `'${wanted}'`;
  return 'token' in wanted ? wanted.token : wanted.name;
}
