import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '../modules/module-types';

declare module '@app/kit' {
  interface Services {
    WidgetRoutes: typeof WidgetRoutes;
  }
}

export const WidgetRoutes = constant('WidgetRoutes', { WIDGET_MODULE: moduleState('widget').name });

export const widgetStates: Ng1StateDeclaration[] = [
  { ...moduleState('widget'), component: 'txWidgetModule' },
];
