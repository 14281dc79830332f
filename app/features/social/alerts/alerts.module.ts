import { angular, configure, inject, onRun } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import './alert-state.service';
import { Alert } from './alerts.models';
import { alertStates } from './alerts.routes';
import './alerts.service';
import { AppBadgeRun } from './native/app-badge';
import { PushSetupRun } from './native/push-setup';

export const alertsModule = angular.module('tarvix.components.alerts', ['ui.router']);

configure(alertsModule, () => {
  inject('$txBootstrapperProvider').query(Alert).auth(Alert).frame(Alert);
  registerStates(alertStates);
});

onRun(alertsModule, AppBadgeRun);
onRun(alertsModule, PushSetupRun);
