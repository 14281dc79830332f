import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    InfoboothRoutes: typeof InfoboothRoutes;
  }
}

export const InfoboothRoutes = constant('InfoboothRoutes', {
  INFOBOOTH_MODULE: moduleState('infobooth').name,
  INFOBOOTH: 'app.infobooth',
});

const lazyLoad = () => import('./screens');

export const infoboothsStates: Ng1StateDeclaration[] = [
  { ...moduleState('infobooth'), component: 'txInfoboothModule', lazyLoad },
  {
    name: InfoboothRoutes.INFOBOOTH,
    url: '/infobooth/:infoboothId',
    component: 'txInfobooth',
    lazyLoad,
  },
];
