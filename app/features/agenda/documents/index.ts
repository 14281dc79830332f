// What other features use of documents.
export * from './document-cards/document-cards.component';
