import type { IRequestConfig } from 'angular';
import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    $txLanguageInterceptor: LanguageInterceptor;
  }
}

const DEFAULT = 'en-gb';

/** Asks the server for texts in the attendee's language. */
@Injectable('$txLanguageInterceptor')
export class LanguageInterceptor {
  private language = DEFAULT;

  setLanguage(code: string | undefined): void {
    this.language = code || DEFAULT;
  }

  request = <T extends IRequestConfig>(config: T): T => {
    config.headers = { ...config.headers, 'Accept-Language': this.language };
    return config;
  };
}
