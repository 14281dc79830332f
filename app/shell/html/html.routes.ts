import type { Ng1StateDeclaration } from '@uirouter/angularjs';

export const htmlStates: Ng1StateDeclaration[] = [
  {
    name: 'app.modules.html',
    url: '/html',
    component: 'txHtmlModule',
    lazyLoad: () => import('./screens'),
  },
];
