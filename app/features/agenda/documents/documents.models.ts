import type { IHttpPromise } from 'angular';
import { noop, withTimeout } from 'es-toolkit';
import { LATE } from '@app/data/loading/throttle';
import { inject } from '@app/kit';
import { dates, type WithDates } from '@app/data/models/dates';
import { model, type ActionCall, type Entity, type ModelClass } from '@app/data/models/model';
import type { DateTimeText, ContentOrderingSettings, OrderEntryRecord } from '@app/data/record';
import { GenericOrderService } from '@app/shared/ordering/generic-order.service';

declare module '@app/kit' {
  interface Services {
    $txDocument: ModelClass<DatedDocument, DocumentMethods> & Pick<DocumentCalls, 'findUrl'>;
  }
}

export interface DocumentRecord {
  id: number;
  name: string;
  mimetype: string;
  icon_toggle: 'icon' | 'img';
  thumbnail: string | null;
  /** The uploaded file; a web link has none. */
  file?: string | null;
  link?: string;
  /** Codes; none: all languages. */
  available_languages?: string[];
  created: DateTimeText;
  updated: DateTimeText;
}

/** What lists show of a document. A module's own list comes without the languages: the server chose. */
export type ListedDocument = Pick<
  DocumentRecord,
  'id' | 'name' | 'mimetype' | 'icon_toggle' | 'thumbnail' | 'link'
> &
  Partial<Pick<DocumentRecord, 'available_languages'>>;

export interface DocumentModuleRecord {
  /** The module's, as the page copies it. */
  id?: number;
  module: number;
  documentview: 'all' | 'specific';
  documents: number[];
  document_ordering: ContentOrderingSettings;
}

type DatedDocument = WithDates<DocumentRecord, 'created' | 'updated'>;

interface DocumentMethods {
  getTitle(): string;
  /** The uploaded file, else the web link. */
  getUrl(): string | undefined;
  /** Whether there is anything to open. */
  isValid(): boolean;
}

export type Document = Entity<DatedDocument, DocumentMethods>;

interface DocumentCalls {
  queryByModule: ActionCall<Document[]>;
  /** Makes a document of a file that was uploaded before. */
  fromTempUrl: ActionCall<Document>;
  bulkDelete(app: string, body: unknown): IHttpPromise<unknown>;
  /** For links and actions: right after a start, or in another event, what opens a document is still to come. */
  findUrl(app: string, id: string): Promise<string | undefined>;
}

export const $txDocument = model<DatedDocument, DocumentMethods, DocumentCalls>('$txDocument', {
  path: 'apps/:app/documents/:id/',
  cache: 'appdocument',
  parse: dates('created', 'updated'),
  actions: {
    queryByModule: {
      method: 'GET',
      path: 'apps/:app/modules/:module/document/documents/',
      isList: true,
    },
    fromTempUrl: { method: 'POST', path: 'apps/:app/documents/from-temp-url/' },
  },
  methods: () => ({
    getTitle() {
      return this.name;
    },
    getUrl() {
      return this.file || this.link;
    },
    isValid() {
      return !!this.getUrl();
    },
  }),
  statics: (documents) => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    const download = inject('$txDownloadToken');
    return {
      findUrl: async (app, id) => {
        // Few documents need the token.
        const token = download.getToken() ?? download.refresh().catch(noop);
        const known = documents.cache.getData(app)[id];
        const read = async () => (known ? [known] : documents.query({ app }).$promise);
        const [listed] = await withTimeout(() => Promise.all([read(), token]), LATE);
        return listed.find((each) => `${each.id}` === id)?.getUrl();
      },
      bulkDelete: (app, data) =>
        $http.delete(api.url('apps/:app/documents/', { app }), {
          data,
          headers: { 'Content-Type': 'application/json;charset=utf-8' },
        }),
    };
  },
});

export type DocumentsModule = Entity<DocumentModuleRecord>;

export const $txDocumentsModule = model<DocumentModuleRecord>('$txDocumentsModule', {
  path: 'apps/:app/modules/:module/document/',
  cache: 'documentmodule',
  id: 'module',
  parse: (record) => (record.id = record.module),
  refuse: { create: 'Explicit DocumentsModule creation is not allowed!' },
});

interface OrderingCalls {
  /** Sorts the list itself. */
  sortDocuments<T extends { id: number }>(documents: T[], ordering?: OrderEntryRecord[]): T[];
}

/** Where an organiser has put each document of a module by hand. */
export const $txDocumentsModuleOrdering = model<OrderEntryRecord, unknown, OrderingCalls>(
  '$txDocumentsModuleOrdering',
  {
    path: 'apps/:app/modules/:module/document/documents/ordering/',
    cache: 'documentordering',
    id: 'object_id',
    actions: { save: { method: 'PUT', isList: true } },
    statics: () => {
      const order = inject(GenericOrderService);
      return { sortDocuments: (documents, ordering) => order.sort(documents, ordering) };
    },
  },
);
