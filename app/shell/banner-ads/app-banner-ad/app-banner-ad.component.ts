import { combineLatest, interval, map, startWith } from 'rxjs';
import { Component, constant, inject, lifetime } from '@app/kit';
import { withScreen } from '@app/shared/navigation/with-screen';
import type { AnalyticsDirective } from '@app/shell/analytics/analytics.directive';
import { hostOf } from '@app/shell/links/link-address';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import { $txBannerAd, type BannerAd } from '../banner-ads.models';
import style from './app-banner-ad.component.css';
import template from './app-banner-ad.component.html';

/** How long each ad shows, in milliseconds. */
export const BANNER_INTERVAL = constant('BANNER_INTERVAL', 10000);

interface Slide {
  turn: number;
  image: string;
}

/** Shows the event's ads in turn, where the module around it allows any. */
@Component({
  selector: 'txAppBannerAd',
  require: { txModule: '?^txModule', txAnalytics: '^txAnalytics' },
  template,
  style,
})
export class AppBannerAdComponent {
  txModule!: Pick<ModuleComponent, 'getModule'> | null;
  txAnalytics!: Pick<AnalyticsDirective, 'getAnalytics' | 'createAnalytics'>;
  bannerad?: BannerAd;
  /** The picture on show; before it, once there was one, the picture that it pushes out. */
  slides: Slide[] = [];

  private readonly Ad = inject($txBannerAd);
  private readonly host = inject('$element')[0]!;
  private readonly life = lifetime();
  private readonly links = inject(UrlHandlerService);
  private readonly hasPlace = withScreen(() => this.isThere());

  $onInit(): void {
    const turns = interval(BANNER_INTERVAL).pipe(
      map((turn) => turn + 1),
      startWith(0),
    );
    this.life.follow(combineLatest([turns, this.Ad.cache.observer]), ([turn, all]) => {
      const ads = all.filter(({ is_active }) => is_active !== false);
      this.show(ads[turn % ads.length]);
      // The next one must be there when it slides in.
      if (ads.length > 1) new Image().src = ads[(turn + 1) % ads.length]!.image;
    });
  }

  /** Below everything else it may come at any time. */
  isVisible(): boolean {
    return this.hasPlace() || (this.isThere() && !this.host.nextElementSibling);
  }

  /** Names the ad to those who cannot see it. */
  getHost(): string | undefined {
    return hostOf(this.bannerad?.url ?? '');
  }

  onClick(): void {
    const { id, url } = this.bannerad ?? {};
    if (!url) return;
    this.txAnalytics.createAnalytics({
      label: 'banner_ad',
      label_value: id,
      event: 'CLICK',
      parent: this.txAnalytics.getAnalytics(),
    });
    if (url.startsWith('http')) this.links.open(url);
  }

  private isThere(): boolean {
    return !!this.bannerad && (!this.txModule || !!this.txModule.getModule().allow_banner_ads);
  }

  private show(ad?: BannerAd): void {
    this.bannerad = ad;
    const last = this.slides.at(-1);
    if (!ad) this.slides = [];
    else if (!last) this.slides = [{ turn: 0, image: ad.image }];
    else if (ad.image !== last.image)
      this.slides = [last, { turn: last.turn + 1, image: ad.image }];
  }
}
