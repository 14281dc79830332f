import type { Ng1StateDeclaration, Transition } from '@uirouter/angularjs';
import type { auto } from 'angular';
import { constant, withInjector } from '@app/kit';
import { completeLogin } from './complete-login';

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

const lazyLoad = () => import('./screens');

/** Hands a parameter to the screen. */
const param = (name: string) => [
  '$transition$',
  (transition: Transition) => transition.params()[name] as unknown,
];

export const loginStates: Ng1StateDeclaration[] = [
  {
    name: LoginRoutes.LOGIN,
    url: '/login?redirect',
    component: 'txLogin',
    lazyLoad,
    params: { isRefused: false },
    resolve: {
      isRefused: param('isRefused'),
      onComplete: [
        '$injector',
        '$transition$',
        ($injector: auto.IInjectorService, transition: Transition) =>
          withInjector($injector, () => completeLogin(transition.params()['redirect'])),
      ],
    },
  },
  {
    name: LoginRoutes.EMAIL_VALIDATION,
    url: '/verify/:token',
    component: 'txVerifyEmail',
    lazyLoad,
    resolve: { token: param('token') },
  },
  {
    name: LoginRoutes.RESET_PASSWORD,
    url: '/reset?token&uid',
    component: 'txPasswordReset',
    lazyLoad,
    resolve: { token: param('token'), uid: param('uid') },
  },
];
