import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { isEqual } from 'es-toolkit';
import { constant, type Services } from '@app/kit';
import { moduleState } from '@app/shell/modules/module-types';

declare module '@app/kit' {
  interface Services {
    LiveStreamRoutes: typeof LiveStreamRoutes;
  }
}

export const LiveStreamRoutes = constant('LiveStreamRoutes', {
  liveStreamModule: moduleState('livestream').name,
  liveStreamList: 'app.modules.livestream.list',
  liveStream: 'app.stream',
});

const lazyLoad = () => import('./screens');

/**
 * For the exit of a state whose screen plays a stream: offers to go on watching in a window of its own. Nobody waits
 * for the answer.
 */
export const offerToKeepPlaying = [
  '$transition$',
  'liveStreamVideoPlayerService',
  (transition: Transition, players: Services['liveStreamVideoPlayerService']): void => {
    const before = transition.params('from');
    // The stream has started, and its page is built again.
    const isReload =
      transition.from() === transition.to() && isEqual({ ...before }, { ...transition.params() });
    if (!isReload) players.onLeave(transition.to().name, transition.params());
  },
];

export const liveStreamStates: Ng1StateDeclaration[] = [
  {
    ...moduleState('livestream'),
    template: '<ui-view></ui-view>',
    redirectTo: LiveStreamRoutes.liveStreamList,
    lazyLoad,
  },
  {
    name: LiveStreamRoutes.liveStreamList,
    url: '/list',
    component: 'txLiveStreamModuleList',
  },
  {
    name: LiveStreamRoutes.liveStream,
    url: '/stream/:streamId',
    component: 'txLiveStream',
    lazyLoad,
    onExit: offerToKeepPlaying as never,
  },
];
