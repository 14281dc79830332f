import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    DocumentsRoutes: typeof DocumentsRoutes;
  }
}

export const DocumentsRoutes = constant('DocumentsRoutes', {
  DOCUMENTS_MODULE: moduleState('document').name,
  DOCUMENTS_MODULE_LIST: 'app.modules.document.list',
});

export const documentsStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('document'),
    component: 'txDocumentsModule',
    redirectTo: DocumentsRoutes.DOCUMENTS_MODULE_LIST,
    lazyLoad: () => import('./screens'),
  },
  {
    name: DocumentsRoutes.DOCUMENTS_MODULE_LIST,
    url: '/list',
    component: 'txDocumentsModuleList',
  },
];
