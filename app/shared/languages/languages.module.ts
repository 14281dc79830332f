import { angular, configure, constant, inject } from '@app/kit';
import type { NavigationService } from '../navigation/navigation.service';
import { i18nModule } from './i18n.module';

declare module '@app/kit' {
  interface Services {
    LanguagesRoutes: typeof LanguagesRoutes;
  }
}

export const LanguagesRoutes = constant('LanguagesRoutes', { LANGUAGES: 'app.languages' });

export const LanguagesModule = angular.module('tarvix.components.languages', [i18nModule.name]);

configure(LanguagesModule, () => {
  inject('$stateProvider').state({
    name: LanguagesRoutes.LANGUAGES,
    url: '/language',
    component: 'txLanguages',
    lazyLoad: () => import('./change-language/change-language.component'),
    resolve: {
      onComplete: [
        '$txNavigation',
        (navigation: NavigationService) => () => void navigation.back(),
      ],
    },
  });
});
