import type { IRequestConfig } from 'angular';
import { inject, Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    onesignalInterceptor: OnesignalInterceptor;
  }
}

/** Tells the server to which phone it can push, and how the attendee came in. A browser has neither to tell. */
@Injectable('onesignalInterceptor')
export class OnesignalInterceptor {
  private readonly $log = inject('$log');
  private userId?: string;
  private app?: string;

  readonly request = <T extends IRequestConfig>(config: T): T => {
    config.headers ??= {};
    if (/login|registration/.test(config.url)) return config;
    if (this.userId) config.headers['X-ONESIGNAL-USER-ID'] = this.userId;
    if (this.app) config.headers['X-TX-APP-ENTRY-POINT'] = this.app;
    return config;
  };

  setUserId(id: string): void {
    this.userId = id;
    this.$log.info('onesignalInterceptor', 'setUserId()', 'Setting OS User ID to:', id);
  }

  setApp(entryPoint: string): void {
    this.app = entryPoint;
    this.$log.info('onesignalInterceptor', 'setApp()', 'Setting OS App to:', entryPoint);
  }
}
