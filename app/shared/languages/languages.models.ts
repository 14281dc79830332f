/*
 * Defines the model for the languages of one event, and adds a call for those of the whole
 * platform, whose path names no event.
 */
import type { IPromise } from 'angular';
import { inject } from '@app/kit';
import { model } from '@app/data/models/model';

export interface AppLanguageRecord {
  id: number;
  language_code: string;
  title: string;
}

interface LanguageCalls {
  /** All languages that the platform offers to events. */
  getSupportedLanguages(): IPromise<unknown>;
}

export const $txLanguage = model<AppLanguageRecord, unknown, LanguageCalls>('$txLanguage', {
  path: 'apps/:app/languages/:id/',
  cache: 'app-language',
  statics: () => {
    const $http = inject('$http');
    const api = inject('TarvixApi');
    return {
      // Callers get the body of the answer, not the whole response.
      getSupportedLanguages: () => $http.get(api.url('languages/')).then(({ data }) => data),
    };
  },
});
