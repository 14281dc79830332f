import { Component, inject } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import { afterFirstScreen } from '@app/data/loading/first-screen';
import { AppThemeLoaderService } from './app-theme-loader.service';
import { AppTheme, type AppThemeRecord } from './theme.models';

/** Stands in the shell's frame without a view of its own, and keeps the page in the event's looks. */
@Component({ selector: 'txAppTheme', require: { txApp: '^txApp' } })
export class AppThemeComponent {
  txApp!: { getApp(): App | undefined };
  private readonly loader = inject(AppThemeLoaderService);
  private readonly AppTheme = inject(AppTheme);
  private latest?: AppThemeRecord;
  private readonly splash = inject('$txSplashscreen');

  /** Records are replaced whole: a look at which one is there is enough. */
  $doCheck(): void {
    const app = this.txApp.getApp();
    if (!app) return;
    this.loader.enter(app.url_name);
    const theme = this.AppTheme.of(app);
    if (!theme || theme === this.latest) return;
    this.latest = theme;
    this.loader.applyAppTheme_colors(theme);
    this.loader.applyAppTheme_font(theme);
    this.loader.applyAppTheme_css(theme);
    void this.applyPictures(theme);
  }

  /** The page's icon, and the splash before the next event. */
  private async applyPictures(theme: AppThemeRecord): Promise<void> {
    await afterFirstScreen();
    if (theme !== this.latest) return;
    this.loader.applyAppTheme_icon(theme);
    if (theme.banner_image) this.splash.setImage(theme.banner_image);
  }
}
