import { inject, Injectable } from '@app/kit';

/** The query parameters of the page's address. */
@Injectable()
export class UrlParams {
  private readonly $location = inject('$location');
  private readonly $rootScope = inject('$rootScope');
  private readonly urls = inject('$urlService');

  get(name: string): string | undefined {
    return this.$location.search()[name] as string | undefined;
  }

  /** Takes a parameter out of the address; the router must not see it, or the event would start again. */
  clear(name: string): void {
    if (this.get(name) === undefined) return;
    this.urls.listen(false);
    const stop = this.$rootScope.$on('$locationChangeSuccess', () => {
      stop();
      this.urls.listen(true);
    });
    this.$location.search(name, null).replace();
  }
}
