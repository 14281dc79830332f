import { inject } from '@app/kit';

/** The URL name of the event that the screen belongs to. Call it in a field of a component, or where one is made. */
export function appOnShow(): string {
  return inject('$uiRouterGlobals').params['appUrl'] as string;
}
