// What other features use of sessions.
export * from './session-cards/session-cards.component';
