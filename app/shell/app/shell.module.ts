import { angular, configure, inject, intoPage, later, onRun } from '@app/kit';
import { $txAppLimitations } from '@app/data/app/app.models';
import { isNative } from '@app/data/device/native';
import '@app/data/device/device.service';
import '@app/data/requests/hanging.interceptor';
import '@app/shared/dialogs/text-toast.service';
import { answerBackButton } from '@app/shared/navigation/back-button';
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
  inject('$txBootstrapperProvider').get($txAppLimitations).query(Module).auth(Module).frame(Module);
});

onRun(shellModule, openFirstEvent);
onRun(shellModule, answerBackButton);
onRun(shellModule, followLinksWithoutEvent);
onRun(shellModule, followThemePreview);
onRun(shellModule, forgetPrivateEvents);

/** A phone build names its event; a page's own address counts unless it lies outside the event in `APP`. */
function openFirstEvent(): void {
  const $state = inject('$state');
  const device = inject('device');
  const open = () => {
    const nativeApp = device.getNativeAppUrl();
    if (nativeApp === 'container') {
      void $state.go(ContainerRoutes.APP_CONTAINER, {}, { location: 'replace' });
      return;
    }
    const { APP } = globalThis;
    const isInApp = APP && location.pathname.split('/')[1] === APP;
    const appUrl = nativeApp || (isInApp ? undefined : APP);
    if (appUrl) void $state.go(AppRoutes.APP, { appUrl }, { location: 'replace' });
  };
  // A slow phone names its build only after the page has started: when it reports ready.
  if (isNative() && !device.getNativeAppUrl()) {
    document.addEventListener('deviceready', intoPage(open));
  } else {
    open();
  }
}

/** A link from outside of the app has to open also where no event stands: at the form for its code, or a failure. */
function followLinksWithoutEvent(): void {
  if (!isNative()) return;
  const links = later('deeplinksService');
  const isOutside = (name = '') => !name.startsWith(AppRoutes.APP);
  inject('$transitions').onSuccess({ to: (state) => isOutside(state?.name) }, async () => {
    await import('../links/deeplinks.service');
    links().setUpRoutes();
  });
}

/** An organiser's editor in another window shows a theme here while it is being made. */
function followThemePreview(): void {
  const { cache } = inject(AppTheme);
  addEventListener('message', ({ origin, data }: MessageEvent<{ id?: unknown } | null>) => {
    const isPreview = !!CONFIG.THEME_PREVIEW_ORIGIN && origin === CONFIG.THEME_PREVIEW_ORIGIN;
    if (isPreview && typeof data?.id === 'number' && data.id) cache.push(data);
  });
}
