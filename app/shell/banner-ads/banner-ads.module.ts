import { angular, configure, inject } from '@app/kit';
import { $txBannerAd } from './banner-ads.models';
import './app-banner-ad/app-banner-ad.component';

/** The pictures of an event's sponsors. */
export const SponsorshipModule = angular.module('tarvix.components.sponsorship', []);

configure(SponsorshipModule, () => {
  inject('$txBootstrapperProvider').query($txBannerAd);
});
