import { angular, configure, inject } from '@app/kit';
import { Alert } from './alerts.models';

export const alertsModule = angular.module('tarvix.components.alerts', []);

configure(alertsModule, () => inject('$txBootstrapperProvider').query(Alert).auth(Alert));
