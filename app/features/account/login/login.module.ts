import '@uirouter/angularjs';
import { angular, configure, inject, later } from '@app/kit';
import { ContextService } from '@app/data/storage/context.service';
import '@app/data/identity/auth.interceptor';
import '@app/data/identity/auth-expiry.interceptor';
import { registerStates } from '@app/shell/routing/register-states';
import './if-authed.directives';
import { LoginRoutes, loginStates } from './login.routes';

export const loginModule = angular.module('tarvix.components.login', ['ui.router']);

configure(loginModule, () => {
  const interceptor = inject('$txAuthInterceptorProvider');
  interceptor.setup();
  interceptor.onFailure(openLogin);
  registerStates(loginStates);
});

/** What happens when the server no longer renews the login of somebody who is using the event. */
function openLogin(): () => void {
  const router = later('$state');
  const context = later(ContextService);
  const dialogs = later('$txDialog');
  const names: readonly string[] = Object.values(LoginRoutes);

  return () => {
    dialogs().closeOpenDialog();
    const $state = router();
    const shown = String($state.params['appUrl'] ?? '').toLowerCase();
    const isOnShow = !!shown && shown === context().getKey('app')?.toLowerCase();
    if (isOnShow && !names.includes($state.current.name ?? '')) void $state.go(LoginRoutes.LOGIN);
  };
}
