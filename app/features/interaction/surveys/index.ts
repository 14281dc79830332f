// What other features use of surveys: live polls show their questions in the same way.
export * from './answers';
export * from './poll/poll-submit.component';
export * from './poll/poll.component';
export * from './poll-answers.service';
export * from './survey/poll-complete.component';
