import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    WidgetRoutes: typeof WidgetRoutes;
  }
}

export const WidgetRoutes = constant('WidgetRoutes', { WIDGET_MODULE: 'app.modules.widget' });

export const widgetStates: Ng1StateDeclaration[] = [
  { name: WidgetRoutes.WIDGET_MODULE, url: '/widget', component: 'txWidgetModule' },
];
