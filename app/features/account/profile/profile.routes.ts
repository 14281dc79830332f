import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    UserProfileRoutes: typeof UserProfileRoutes;
  }
}

export const UserProfileRoutes = constant('UserProfileRoutes', {
  USER_PROFILE: 'app.user.profile',
} as const);
