import { Injectable } from '@angular/core';
import { apiPath } from '../requests/addresses';

/** The settings that Angular services read; they hold once the page has started. */
@Injectable({ providedIn: 'root' })
export class EnvironmentService {
  get API_URL(): string {
    return CONFIG.API_URL;
  }

  /** A request's address, as `TarvixApi.url()` gives it in AngularJS. */
  url(path: string, values: Record<string, unknown> = {}): string {
    return this.API_URL + apiPath(path, values);
  }

  get GOOGLE_MAP_URL(): string {
    return CONFIG.GOOGLE_MAP_URL;
  }

  get GOOGLE_API_KEY(): string {
    return CONFIG.GOOGLE_API_KEY;
  }
}
