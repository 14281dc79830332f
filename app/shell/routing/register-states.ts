import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { inject } from '@app/kit';

/** In a configuration block: tells the router of the states that a feature's `X.routes.ts` lists. */
export function registerStates(states: readonly Ng1StateDeclaration[]): void {
  const provider = inject('$stateProvider');
  for (const state of states) provider.state(state);
}
