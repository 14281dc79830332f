import { angular, configure, inject, onRun } from '@app/kit';
import { OwnPersonService } from './own-person.service';
import { UserProfileRoutes } from './profile.routes';

export const UserProfileModule = angular.module('tarvix.components.user-profile', ['ui.router']);

configure(UserProfileModule, () => {
  inject('$stateProvider').state({
    name: UserProfileRoutes.USER_PROFILE,
    url: '/profile',
    component: 'txProfileEdit',
    lazyLoad: () => import('./profile.screens'),
    data: { userOnly: true, name: 'My Profile' },
  });
});

onRun(UserProfileModule, () => {
  const own = inject(OwnPersonService);
  inject('$rootScope').$watchGroup([() => own.getAppUrl(), () => own.getUsername()], () => {
    // The request has already said what went wrong.
    own.follow().catch(() => undefined);
  });
});
