/*
 * Registers a service under `$txAppImageService` that offers one ready-made fetcher for the
 * `AppImage` resource.
 */
import { inject, Injectable } from '@app/kit';
import { AppImage } from './app.models';

declare module '@app/kit' {
  interface Services {
    $txAppImageService: AppImagesFetcherService;
  }
}

@Injectable('$txAppImageService')
export class AppImagesFetcherService {
  readonly fetchImages = inject('$txResourceService').curryQueryResourceFetcher(inject(AppImage));
}
