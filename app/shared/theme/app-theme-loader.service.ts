import { Injectable, inject } from '@app/kit';
import { readFontStyle } from '@app/data/app/font-style';
import type { AppThemeRecord } from './theme.models';

/** Dresses the page as an event's theme record says. */
@Injectable()
export class AppThemeLoaderService {
  private readonly theme = inject('$txTheme');
  private readonly fonts = inject('$txThemeFonts');
  private readonly icon = inject('$txThemeIcon');
  private readonly css = inject('$txThemeCss');
  private event?: string;

  /** Takes the former event's looks off, once, before those of the next one are put on. */
  enter(event: string): void {
    if (event === this.event) return;
    this.event = event;
    this.fonts.reset();
    this.icon.reset();
    this.css.setCss('');
  }

  applyAppTheme_colors(theme: AppThemeRecord): void {
    const { primary_color, accent_color, background_color, warn_color } = theme;
    const colors = [primary_color, accent_color, background_color, warn_color];
    this.theme.applyTheme(...colors.map((color) => color ?? undefined));
  }

  applyAppTheme_font(theme: AppThemeRecord): void {
    const font = readFontStyle(theme.font_style)[0]?.font_data;
    if (!font) return;
    this.fonts.addFontFile(font.url, font.font_family);
    this.fonts.setFont(font.font_family);
  }

  applyAppTheme_icon(theme: AppThemeRecord | undefined): void {
    if (theme?.icon_image) this.icon.setIcon(theme.icon_image);
  }

  applyAppTheme_css(theme: AppThemeRecord): void {
    this.css.setCss(theme.app_css);
  }
}
