import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import { constant } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    ChatRoutes: typeof ChatRoutes;
  }
}

export const ChatRoutes = constant('ChatRoutes', { CHAT: 'app.chat', CHAT_LIST: 'app.chats' });

const lazyLoad = () => import('./screens');

export const chatStates: Ng1StateDeclaration[] = [
  { name: ChatRoutes.CHAT_LIST, url: '/chats', component: 'txUserChatList', lazyLoad },
  {
    name: ChatRoutes.CHAT,
    url: '/chat/{chatId:int}?senderId',
    component: 'txChat',
    lazyLoad,
    resolve: {
      chatId: ['$transition$', (to: Transition) => to.params()['chatId'] as number],
    },
  },
];
