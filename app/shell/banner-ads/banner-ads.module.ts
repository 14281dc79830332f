import { angular, configure, inject } from '@app/kit';
import { $txBannerAd } from './banner-ads.models';
import './app-banner-ad/app-banner-ad.component';

/** The pictures of an event's sponsors. */
export const bannerAdsModule = angular.module('tarvix.components.sponsorship', []);

configure(bannerAdsModule, () => {
  inject('$txBootstrapperProvider').query($txBannerAd);
});
