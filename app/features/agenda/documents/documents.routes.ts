import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    DocumentsRoutes: typeof DocumentsRoutes;
  }
}

export const DocumentsRoutes = constant('DocumentsRoutes', {
  DOCUMENTS_MODULE: 'app.modules.document',
  DOCUMENTS_MODULE_LIST: 'app.modules.document.list',
});

export const documentsStates: Ng1StateDeclaration[] = [
  {
    name: DocumentsRoutes.DOCUMENTS_MODULE,
    url: '/document',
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
