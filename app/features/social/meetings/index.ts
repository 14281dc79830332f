// What other features use of meetings.
export * from './meetings-notifications.service';
export * from './meetings.routes';
