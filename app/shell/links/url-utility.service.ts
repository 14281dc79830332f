import { Injectable, inject } from '@angular/core';
import { isNative, native } from '@app/data/device/native';
import { PolyfillService, publish } from '@app/kit';
import { readLink } from './link-address';
import { UrlHandlerService } from './url-handler.service';

declare module '@app/kit' {
  interface Services {
    urlUtilityService: UrlUtilityService;
  }
}

/** Opens links for code without a screen, and translates between a phone's two names for a file. */
@Injectable({ providedIn: 'root' })
export class UrlUtilityService {
  private readonly polyfills = inject(PolyfillService);

  /** On a phone every link goes to the system's browser. */
  openUrl(link: string | null | undefined): void {
    const address = readLink(link);
    if (address && isNative()) this.links().openInBrowser(address);
    else void this.open(address);
  }

  async open(link: string | null | undefined): Promise<void> {
    this.links().open(link);
  }

  normalizeUrlIos(url: string): string {
    return url.replace(/(cdv)?file:\/\//g, '');
  }

  /** The place of a stored file as the iOS web view reads it. */
  normalizeURlWKWview(path: string): string {
    const directory = native().cordova?.file?.applicationStorageDirectory ?? '';
    const file = `${this.normalizeUrlIos(directory)}Documents/files/${this.normalizeUrlIos(path)}`;
    return file.replace('/localhost/persistent', '');
  }

  resolveUrl(url: string): Promise<string> {
    return new Promise((resolve, reject) => {
      const { resolveLocalFileSystemURL } = native();
      if (!resolveLocalFileSystemURL) reject(new Error('This device has no file plugin.'));
      else resolveLocalFileSystemURL(url, (entry) => resolve(entry.toURL()), reject);
    });
  }

  private links(): UrlHandlerService {
    return this.polyfills.getByClass(UrlHandlerService);
  }
}

publish('urlUtilityService', UrlUtilityService);
