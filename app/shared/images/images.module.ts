import { angular, configure, inject } from '@app/kit';
import './image-loader.directive';
import { sizedImage } from './sized-image';

/** Sides in pixels: a list's icon, a card's picture, a picture as wide as a phone. */
const sizes: Record<string, number> = { small: 80, medium: 256, large: 720 };

/** Pictures of people and of others who have one address for it load in these sizes. */
export const imagesModule = angular.module('tarvix-js.ui.image-loader', []);

configure(imagesModule, () => {
  const loading = inject('$txProgressiveLoadingProvider').enableProgressiveLoading(true);
  for (const [name, side] of Object.entries(sizes)) {
    loading.profile(name, { width: side, height: side });
  }
  inject('$txImageLoaderProvider').setImageInterceptor(
    () => (address, profile) => sizedImage(String(address), sizes[profile]),
  );
});
