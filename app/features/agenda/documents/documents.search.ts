import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import {
  documentsIn,
  DocumentsModuleService,
  DocumentsSearchKeys,
  DocumentsService,
} from './documents.service';

type Document = ReturnType<DocumentsService['getDocumentsForModule']>[number];

searchIn<Document>('document', () => {
  const documents = inject(DocumentsService);
  const languages = inject('i18nService');
  const links = inject(UrlHandlerService);
  const modules = inject(DocumentsModuleService);
  return {
    keys: DocumentsSearchKeys,
    items(module) {
      const settings = modules.getDocumentsModuleForModule(module);
      const language = languages.getLanguage(module.app);
      return settings && documentsIn(language, documents.getDocumentsForModule(settings));
    },
    title: ({ name }) => name,
    open: (document) => void links.open(document.getUrl()),
  };
});
