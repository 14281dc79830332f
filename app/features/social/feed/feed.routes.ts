import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    FeedRoutes: typeof FeedRoutes;
  }
}

export const FeedRoutes = constant('FeedRoutes', { FEED_POST: 'app.feedpost' });

const lazyLoad = () => import('./screens');

export const feedStates: Ng1StateDeclaration[] = [
  { ...moduleState('feed'), component: 'txFeedModule', lazyLoad },
  {
    name: FeedRoutes.FEED_POST,
    url: '/post/:postId',
    component: 'txFeedPostView',
    lazyLoad,
    resolve: {
      postId: ['$transition$', (to: Transition) => parseInt(to.params()['postId'] as string, 10)],
    },
  },
];
