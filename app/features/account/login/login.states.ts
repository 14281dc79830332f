import type { StateDeclaration, StateProvider, Transition } from '@uirouter/angularjs';
import type { auto } from 'angular';
import { withInjector } from '@app/kit';
import { completeLogin } from './complete-login';
import { LoginRoutes } from './login.routes';

const lazyLoad: StateDeclaration['lazyLoad'] = () =>
  import('./login.screens').then(() => undefined as never);

/** Hands a parameter of the address to the screen. */
const param = (name: string) => [
  '$transition$',
  (transition: Transition) => transition.params()[name] as string,
];

export function registerLoginStates(states: StateProvider): void {
  states
    .state({
      name: LoginRoutes.LOGIN,
      url: '/login?redirect',
      component: 'txLogin',
      lazyLoad,
      resolve: {
        onComplete: [
          '$injector',
          '$transition$',
          ($injector: auto.IInjectorService, transition: Transition) =>
            withInjector($injector, () => completeLogin(transition.params()['redirect'])),
        ],
      },
    })
    .state({
      name: LoginRoutes.EMAIL_VALIDATION,
      url: '/verify/:token',
      component: 'txVerifyEmail',
      lazyLoad,
      resolve: { token: param('token') },
    })
    .state({
      name: LoginRoutes.RESET_PASSWORD,
      url: '/reset/?token&uid',
      component: 'txPasswordReset',
      lazyLoad,
      resolve: { token: param('token'), uid: param('uid') },
    });
}
