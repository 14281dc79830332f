// What other features use of questions.
export * from './questions-module/board-list-item.component';
export * from './questions-module/board-list.component';
