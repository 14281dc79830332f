import type { Ng1StateDeclaration, StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant, inject, Injectable } from '@app/kit';
import { getResolverAsResolve, type Resolver } from '@app/shell/routing/resolver';
import { SearchService } from './search.service';

declare module '@app/kit' {
  interface Services {
    SearchRoutes: typeof SearchRoutes;
  }
}

export const SearchRoutes = constant('SearchRoutes', { SEARCH: 'app.search' });

/** The text that the address asks for. */
@Injectable()
export class SearchResolver implements Resolver<string> {
  resolve(transition: Transition): string {
    return (transition.params()['search'] as string | undefined) ?? '';
  }
}

@Injectable()
export class ModuleIndexResolver implements Resolver {
  private readonly search = inject(SearchService);

  resolve(transition: Transition) {
    return this.search.build(transition.params()['appUrl'] as string);
  }
}

/** `lazyLoad` brings the screen and the features' sources. */
export function searchState(lazyLoad: StateDeclaration['lazyLoad']): Ng1StateDeclaration {
  return {
    name: SearchRoutes.SEARCH,
    url: '/search?search',
    // A search on the screen itself writes it into the address.
    params: { search: { dynamic: true } },
    component: 'txSearchResults',
    lazyLoad,
    resolve: {
      search: getResolverAsResolve(SearchResolver),
      index: getResolverAsResolve(ModuleIndexResolver),
    },
  };
}
