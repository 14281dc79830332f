import { angular, inject, onRun } from '@app/kit';
import { native } from '@app/data/device/native';
import { App } from '@app/data/app/app.models';
import { AppThemeLoaderService } from './app-theme-loader.service';
import './app-theme.component';
import './colors.directive';
import './page-looks';
import './palette';
import './theme.service';

export const themeModule = angular.module('tarvix.shared.theme', []);

onRun(themeModule, () => native().statusBar?.setBackgroundColor?.('black'));

/** Follows the fonts that the event's own record names: it is there before the event's frame. */
onRun(themeModule, () => {
  const fonts = inject('$txThemeFonts');
  const loader = inject(AppThemeLoaderService);
  const params = inject('$stateParams');
  const { cache } = inject(App);
  let applied = '';
  let event: string | undefined;

  const apply = () => {
    const app = cache.single(params['appUrl']);
    if (!app) return;
    if (app.url_name !== event) applied = '';
    event = app.url_name;
    loader.enter(event);
    const text = JSON.stringify(app.font_config ?? null);
    if (text === applied) return;
    applied = text;
    if (!app.font_config) return;
    const { font_family, font_custom_files = [] } = app.font_config;
    if (font_family) fonts.setFont(font_family);
    for (const { font_file } of font_custom_files) fonts.addFontFile(font_file, font_family);
  };
  // Records are replaced whole: a look at which one is there is enough on each digest.
  inject('$rootScope').$watch(() => cache.single(params['appUrl']), apply);
});
