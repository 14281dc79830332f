import type { IRequestConfig } from 'angular';
import { Injectable } from '@app/kit';
import { FIRST_LANGUAGE } from '../environment/constants';

declare module '@app/kit' {
  interface Services {
    $txLanguageInterceptor: LanguageInterceptor;
  }
}

/** Asks the server for texts in the attendee's language. */
@Injectable('$txLanguageInterceptor')
export class LanguageInterceptor {
  private language = FIRST_LANGUAGE;

  setLanguage(code: string | undefined): void {
    this.language = code || FIRST_LANGUAGE;
  }

  request = <T extends IRequestConfig>(config: T): T => {
    config.headers = { ...config.headers, 'Accept-Language': this.language };
    return config;
  };
}
