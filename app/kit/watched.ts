import { Observable } from 'rxjs';
import { inject } from './inject';

/**
 * What is read on each digest, as a stream: its value now, and then whenever it is another one. For a
 * service whose readers want a stream; a screen reads the value itself.
 */
export function watched<T>(value: () => T): Observable<T> {
  const $rootScope = inject('$rootScope');
  return new Observable((subscriber) => $rootScope.$watch(value, (now) => subscriber.next(now)));
}
