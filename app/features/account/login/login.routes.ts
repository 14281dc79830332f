import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    LoginRoutes: typeof LoginRoutes;
  }
}

export const LoginRoutes = constant('LoginRoutes', {
  LOGIN: 'app.login',
  EMAIL_VALIDATION: 'app.email-validation',
  RESET_PASSWORD: 'app.reset-password',
} as const);
