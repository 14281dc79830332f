import { angular, configure, inject, onRun } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { OwnPersonService } from './own-person.service';
import { profileStates } from './profile.routes';

export const profileModule = angular.module('tarvix.components.user-profile', ['ui.router']);

configure(profileModule, () => registerStates(profileStates));

onRun(profileModule, () => {
  const own = inject(OwnPersonService);
  inject('$rootScope').$watchGroup([() => own.getAppUrl(), () => own.getUsername()], () => {
    // The request has already said what went wrong.
    own.follow().catch(() => undefined);
  });
});
