import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    UserProfileRoutes: typeof UserProfileRoutes;
  }
}

export const UserProfileRoutes = constant('UserProfileRoutes', {
  USER_PROFILE: 'app.user.profile',
} as const);

export const profileStates: Ng1StateDeclaration[] = [
  {
    name: UserProfileRoutes.USER_PROFILE,
    url: '/profile',
    component: 'txProfileEdit',
    lazyLoad: () => import('./screens'),
    data: { userOnly: true, name: 'My Profile' },
  },
];
