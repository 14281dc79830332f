import { angular, configure, constant, inject } from '@app/kit';
import { $txWidgetColumn, $txWidgetModule, $txWidgetRow } from './widget.models';
// The screen comes with the page, not later: it is what most events show first.
import './widget-module/widget-module.component';

declare module '@app/kit' {
  interface Services {
    WidgetRoutes: typeof WidgetRoutes;
  }
}

export const WidgetRoutes = constant('WidgetRoutes', { WIDGET_MODULE: 'app.modules.widget' });

/** A module of tiles, each of which runs its actions. */
export const WidgetModule = angular.module('tarvix.components.widget', []);

configure(WidgetModule, () => {
  inject('$txBootstrapperProvider')
    .query($txWidgetRow, $txWidgetColumn)
    .module($txWidgetModule, 'widget');
  inject('$stateProvider').state({
    name: WidgetRoutes.WIDGET_MODULE,
    url: '/widget',
    component: 'txWidgetModule',
  });
});
