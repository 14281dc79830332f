import { model, type ModelClass } from '@app/data/models/model';
import type {
  DateTimeText,
  EventRecord,
  ContentOrderingSettings,
  OrderEntryRecord,
} from '@app/data/record';

declare module '@app/kit' {
  interface Services {
    $txDocument: ModelClass<DocumentRecord, DocumentMethods>;
  }
}

export interface DocumentRecord extends EventRecord {
  id: number;
  name: string;
  mimetype: string;
  icon_toggle: 'icon' | 'img';
  thumbnail: string | null;
  /** The uploaded file; null for a web link. */
  file: string | null;
  link: string;
  /** Codes; empty: all languages. */
  available_languages: string[];
  created: DateTimeText;
  updated: DateTimeText;
}

/** What a document's record has in a module's list. */
export type DocumentListField = 'id' | 'name' | 'mimetype' | 'icon_toggle' | 'thumbnail' | 'link';

export interface DocumentModuleRecord extends EventRecord {
  id: number;
  module: number;
  documentview: 'all' | 'specific';
  documents: number[];
  document_ordering: ContentOrderingSettings;
}

export const $txDocumentsModule = model<DocumentModuleRecord>('$txDocumentsModule', {
  path: 'apps/:app/modules/:module/document/',
  cache: 'documentmodule',
  id: 'module',
  refuse: { create: 'Explicit DocumentsModule creation is not allowed!' },
});

interface DocumentMethods {
  /** The uploaded file, else the web link. */
  getUrl(): string;
}

export const $txDocument = model<DocumentRecord, DocumentMethods>('$txDocument', {
  path: 'apps/:app/documents/:id/',
  cache: 'appdocument',
  methods: () => ({
    getUrl() {
      return this.file || this.link;
    },
  }),
});

export const $txDocumentsModuleOrdering = model<OrderEntryRecord>('$txDocumentsModuleOrdering', {
  path: 'apps/:app/modules/:module/document/documents/ordering/',
  cache: 'documentordering',
  id: 'object_id',
});
