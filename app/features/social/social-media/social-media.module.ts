import { angular, configure, inject } from '@app/kit';
import { $txSocialMediaModule } from './social-media.models';

export const socialMediaModule = angular.module('tarvix.components.social-media', []);

configure(socialMediaModule, () =>
  inject('$txBootstrapperProvider').module($txSocialMediaModule, 'socialmedia'),
);
