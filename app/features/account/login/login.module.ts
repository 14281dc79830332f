import '@uirouter/angularjs';
import { angular, configure, inject, later } from '@app/kit';
import { ContextService } from '@app/data/storage/context.service';
import '@app/data/identity/auth.interceptor';
import '@app/data/identity/auth-expiry.interceptor';
import './if-authed.directives';
import { LoginRoutes } from './login.routes';
import { registerLoginStates } from './login.states';

export const LoginModule = angular.module('tarvix.components.login', ['ui.router']);

configure(LoginModule, () => {
  const interceptor = inject('$txAuthInterceptorProvider');
  interceptor.setup();
  interceptor.onFailure(openLogin);
  registerLoginStates(inject('$stateProvider'));
});

/** What happens when the server no longer renews the login of somebody who is using the event. */
function openLogin(): () => void {
  const router = later('$state');
  const context = later(ContextService);
  const dialogs = later('$txDialog');
  const loginStates: readonly string[] = Object.values(LoginRoutes);

  return () => {
    dialogs().closeOpenDialog();
    const $state = router();
    const shown = String($state.params['appUrl'] ?? '').toLowerCase();
    const isOnShow = !!shown && shown === context().getKey('app')?.toLowerCase();
    if (isOnShow && !loginStates.includes($state.current.name ?? ''))
      void $state.go(LoginRoutes.LOGIN);
  };
}
