import { map } from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { AppThemeLoaderService } from './app-theme-loader.service';
import { AppTheme, type AppThemeRecord } from './theme.models';

/** Stands in the shell's frame without a view of its own, and keeps the page in the event's looks. */
@Component({ selector: 'txAppTheme', require: { txApp: '^txApp' } })
export class AppThemeComponent {
  txApp!: { getApp(): App | undefined };
  private readonly loader = inject(AppThemeLoaderService);
  private readonly themes = inject(AppTheme).cache.observer;
  private readonly life = lifetime();
  private latest?: AppThemeRecord;
  private readonly splash = inject('$txSplashscreen');

  $onInit(): void {
    const theme$ = this.themes.pipe(
      map((themes) => {
        const app = this.txApp.getApp();
        return themes.find((theme) => app && isOf(theme, app));
      }),
    );
    this.life.follow(theme$, (theme) => {
      const event = this.txApp.getApp()?.url_name;
      if (event) this.loader.enter(event);
      if (!theme) return;
      this.loader.applyAppTheme_colors(theme);
      this.loader.applyAppTheme_font(theme);
      this.loader.applyAppTheme_css(theme);
      void this.applyPictures(theme);
    });
  }

  /** The page's icon, and the splash before the next event. */
  private async applyPictures(theme: AppThemeRecord): Promise<void> {
    this.latest = theme;
    await afterFirstScreen();
    if (theme !== this.latest) return;
    this.loader.applyAppTheme_icon(theme);
    if (theme.banner_image) this.splash.setImage(theme.banner_image);
  }
}

/** A record names its event by number or by URL name. */
function isOf(theme: { app: unknown }, app: App): boolean {
  return theme.app === app.url_name || theme.app === app.id;
}
