import { inject, Injectable } from '@app/kit';
import type { Module } from '@app/shell/modules/modules.models';
import {
  $txDocument,
  $txDocumentsModule,
  type DocumentsModule,
  type ListedDocument,
} from './documents.models';

export const DocumentsSearchKeys = ['name'] as const;

/** The documents that are for everybody, or for those who read this language. */
export function documentsIn<T extends Pick<ListedDocument, 'available_languages'>>(
  language: string | undefined,
  documents: readonly T[],
): T[] {
  return documents.filter(
    ({ available_languages: codes }) => !codes?.length || codes.includes(language!),
  );
}

@Injectable()
export class DocumentsModuleService {
  private readonly settings = inject($txDocumentsModule).cache;

  getDocumentsModuleForModule({ id }: Pick<Module, 'id'>): DocumentsModule | undefined {
    return this.settings.query({ module: id })[0];
  }
}

@Injectable()
export class DocumentsService {
  private readonly documents = inject($txDocument).cache;

  /** The documents that a module shows: all of the event, or those that it lists. */
  getDocumentsForModule({ documentview, documents }: DocumentsModule) {
    return documentview === 'all'
      ? this.documents.query()
      : this.documents.query([...new Set(documents)]);
  }
}
