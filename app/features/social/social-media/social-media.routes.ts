import type { Ng1StateDeclaration } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    SocialMediaRoutes: typeof SocialMediaRoutes;
  }
}

export const SocialMediaRoutes = constant('SocialMediaRoutes', {
  SOCIAL_MEDIA: moduleState('socialmedia').name,
});

export const socialMediaStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('socialmedia'),
    component: 'txSocialMediaModule',
    lazyLoad: () => import('./screens'),
  },
];
