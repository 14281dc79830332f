import type { IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';

export interface Terms {
  /** Rich text: how the attendee's data is processed, in short. */
  synopsis: string;
  /** Rich text: the whole privacy policy. */
  terms: string;
}

/** The terms of the event that was entered last. A failed request rejects with the answer. */
@Injectable()
export class TosService {
  private readonly $http = inject('$http');
  private readonly api = inject('TarvixApi');
  private app = '';

  setApp(appUrl: string): void {
    this.app = appUrl;
  }

  getApp(): string {
    return this.app;
  }

  get(): IPromise<Terms> {
    return this.$http
      .get<Terms>(this.url('apps/:app/terms/'))
      .then(({ data }) => known(data, 'terms'));
  }

  hasAccepted(): IPromise<{ has_agreed: boolean }> {
    return this.$http
      .get<{ has_agreed: boolean }>(this.url('apps/:app/terms/has-accepted/'))
      .then(({ data }) => known(data, 'has_agreed'));
  }

  agree(): IPromise<void> {
    return this.$http.post(this.url('apps/:app/terms/agree/'), {}).then(() => undefined);
  }

  private url(path: string): string {
    return this.api.url(path, { app: this.app });
  }
}

/** What answers in the server's place knows nothing of terms: nobody is asked to accept an empty page. */
function known<T extends object>(data: T | null, field: keyof T): T {
  if (data?.[field] === undefined) throw new Error('The answer says nothing about the terms.');
  return data;
}
