import { angular, configure, inject } from '@app/kit';
import { $txHtmlModule } from './html.models';

/** A page that the organiser wrote. */
export const HtmlModule = angular.module('tarvix.components.html-ng1', []);

configure(HtmlModule, () => {
  inject('$txBootstrapperProvider').module($txHtmlModule, 'html');
  inject('$stateProvider').state({
    name: 'app.modules.html',
    url: '/html',
    component: 'txHtmlModule',
    lazyLoad: () => import('./html-module/html-module.component'),
  });
});
