import { Injectable } from '@angular/core';

/** The settings that Angular services read; they hold once the page has started. */
@Injectable({ providedIn: 'root' })
export class EnvironmentService {
  get API_URL(): string {
    return CONFIG.API_URL;
  }

  get GOOGLE_MAP_URL(): string {
    return CONFIG.GOOGLE_MAP_URL;
  }

  get GOOGLE_API_KEY(): string {
    return CONFIG.GOOGLE_API_KEY;
  }
}
