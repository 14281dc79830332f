import { angular, configure, inject } from '@app/kit';
import './onesignal.interceptor';
import './onesignal.service';

export const pushModule = angular.module('ostrelFront.onesignal', []);

configure(pushModule, () => inject('$httpProvider').interceptors.push('onesignalInterceptor'));
