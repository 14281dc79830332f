/*
 * Declares the state of the language screen, and gives its component an `onComplete` that goes
 * back to where the attendee came from.
 */
import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import type { NavigationService } from '../navigation/navigation.service';

declare module '@app/kit' {
  interface Services {
    LanguagesRoutes: typeof LanguagesRoutes;
  }
}

export const LanguagesRoutes = constant('LanguagesRoutes', { LANGUAGES: 'app.languages' });

export const languagesStates: Ng1StateDeclaration[] = [
  {
    name: LanguagesRoutes.LANGUAGES,
    url: '/language',
    component: 'txLanguages',
    // The component's code is fetched on entering the state, which is why `component` is only a
    // name.
    lazyLoad: () => import('./change-language/change-language.component'),
    resolve: {
      onComplete: [
        '$txNavigation',
        (navigation: NavigationService) => () => void navigation.back(),
      ],
    },
  },
];
