import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    AppRoutes: typeof AppRoutes;
    ModulesRoutes: typeof ModulesRoutes;
    ErrorHandlingRoutes: typeof ErrorHandlingRoutes;
  }
}

/** Names of the states at the top of the tree; each feature names its own below them. */
export const AppRoutes = constant('AppRoutes', { APP: 'app', APP_USER: 'app.user' });
export const ModulesRoutes = constant('ModulesRoutes', { APP_MODULE: 'app.modules' });
export const ErrorHandlingRoutes = constant('ErrorHandlingRoutes', {
  NO_APP: 'noapp',
  NO_EVENT: 'noevent',
  APP_ERROR: 'app.error',
});
