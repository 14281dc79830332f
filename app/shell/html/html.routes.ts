import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { moduleState } from '../modules/module-types';

export const htmlStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('html'),
    component: 'txHtmlModule',
    lazyLoad: () => import('./screens'),
  },
];
