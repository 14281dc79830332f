import { angular, configure, inject, onRun } from '@app/kit';
import { $txAppLimitations } from '@app/data/app/app.models';
import '@app/data/device/device.service';
import '@app/data/requests/hanging.interceptor';
import '@app/shared/dialogs/text-toast.service';
import '@app/shared/navigation/navigation.service';
import { AppTheme } from '@app/shared/theme/theme.models';
import { ContainerRoutes } from '../container/container.routes';
import { appRouter } from '../routing/states';
import { AppRoutes } from '../routing/routes';
import '../modules/module.component';
import { Module } from '../modules/modules.models';
import '../modules/open-module.directive';
import '../splash/performance';
import '../splash/splashscreen';
import './app.component';
import { forgetPrivateEvents } from './signing-out';

/** The shell's module: the event's frame and what happens once when the page starts. */
export const shellModule = angular.module('tarvix.components.app', [appRouter.name]);

configure(shellModule, () => {
  inject('$httpProvider').interceptors.push('$txLanguageInterceptor', '$txHangingInterceptor');
  inject('$txBootstrapperProvider').get($txAppLimitations).query(Module).auth(Module);
});

onRun(shellModule, goToFirstEvent);
onRun(shellModule, followThemePreview);
onRun(shellModule, forgetPrivateEvents);

/** A phone build names its event; a page's own address counts unless it lies outside the event in `APP`. */
function goToFirstEvent(): void {
  const $state = inject('$state');
  const nativeApp = inject('device').getNativeAppUrl();
  if (nativeApp === 'container') {
    void $state.go(ContainerRoutes.APP_CONTAINER);
    return;
  }
  const { APP } = globalThis;
  const isInApp = APP && location.pathname.split('/')[1] === APP;
  const appUrl = nativeApp || (isInApp ? undefined : APP);
  if (appUrl) void $state.go(AppRoutes.APP, { appUrl }, { location: 'replace' });
}

/** An organiser's editor in another window shows a theme here while it is being made. */
function followThemePreview(): void {
  const { cache } = inject(AppTheme);
  addEventListener('message', ({ origin, data }: MessageEvent<{ id?: unknown } | null>) => {
    const isPreview = !!CONFIG.THEME_PREVIEW_ORIGIN && origin === CONFIG.THEME_PREVIEW_ORIGIN;
    if (isPreview && typeof data?.id === 'number' && data.id) cache.push(data);
  });
}
