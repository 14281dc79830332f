import type { IExceptionHandlerService } from 'angular';
import { inject, provide } from '@app/kit';
import { loggable } from '@app/data/requests/request-line';

/**
 * Tells the page of an exception as of any uncaught error: a crash reporter that the deployment puts into
 * the page listens there.
 */
export function reportException(exception: unknown): void {
  const told = loggable(exception);
  if ('reportError' in globalThis) reportError(told);
  else console.error(told);
}

provide<IExceptionHandlerService>('$exceptionHandler', () => {
  const $log = inject('$log');
  return (exception, cause) => {
    reportException(exception);
    $log.warn(loggable(exception), cause);
  };
});
