import type { IPromise } from 'angular';
import { inject } from '@app/kit';
import type { EventRecord } from '../record';

/** On records that say which fields others may see. */
export interface FlagToggle<R> {
  /** Shows a field to others, or hides it again. */
  toggle(field: keyof R): IPromise<R>;
}

/** For a model's `methods`: `() => ({ toggle: flagToggle('apps/:app/peoplevisibility/') })`. */
export function flagToggle<R extends EventRecord>(path: string): FlagToggle<R>['toggle'] {
  const $http = inject('$http');
  const $q = inject('$q');
  const api = inject('TarvixApi');
  return function toggle(this: R, field) {
    // What was sent is what is set: two quick taps send the same value.
    const value = !this[field];
    return $http.patch(api.url(path, { app: this.app }), { [field]: value }).then(
      () => Object.assign(this, { [field]: value }),
      (answer: { data: unknown }) => $q.reject(answer.data),
    );
  } as FlagToggle<R>['toggle'];
}
