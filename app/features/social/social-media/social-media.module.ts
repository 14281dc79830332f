import { angular, configure, inject } from '@app/kit';
import { registerStates } from '@app/shell/routing/register-states';
import { $txSocialMediaModule } from './social-media.models';
import { socialMediaStates } from './social-media.routes';

export const socialMediaModule = angular.module('tarvix.components.social-media', ['ui.router']);

configure(socialMediaModule, () => {
  inject('$txBootstrapperProvider').module($txSocialMediaModule, 'socialmedia');
  registerStates(socialMediaStates);
});
