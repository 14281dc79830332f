// What other features use of streams.
export * from './session-stream/session-stream.component';
