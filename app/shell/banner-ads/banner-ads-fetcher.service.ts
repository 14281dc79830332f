import { inject, Injectable } from '@app/kit';
import { $txBannerAd } from './banner-ads.models';

declare module '@app/kit' {
  interface Services {
    $txBannerAdService: BannerAdsFetcherService;
  }
}

@Injectable('$txBannerAdService')
export class BannerAdsFetcherService {
  readonly fetchBanners = inject('$txResourceService').curryQueryResourceFetcher(
    inject($txBannerAd),
  );
}
