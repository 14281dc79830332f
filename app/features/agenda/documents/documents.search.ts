import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { DocumentsModuleService, DocumentsSearchKeys, DocumentsService } from './documents.service';

type Document = ReturnType<DocumentsService['getDocumentsForModule']>[number];

searchIn<Document>('document', () => {
  const documents = inject(DocumentsService);
  const links = inject(UrlHandlerService);
  const modules = inject(DocumentsModuleService);
  return {
    keys: DocumentsSearchKeys,
    items(module) {
      const settings = modules.getDocumentsModuleForModule(module);
      return settings && documents.getDocumentsForModule(settings);
    },
    title: ({ name }) => name,
    open: (document) => void links.open(document.getUrl()),
  };
});
