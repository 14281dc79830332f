import type { IExceptionHandlerService } from 'angular';
import { inject, provide } from '@app/kit';

/**
 * Tells the page of an exception as of any uncaught error: a crash reporter that the deployment puts into
 * the page listens there.
 */
export function reportException(exception: unknown): void {
  if ('reportError' in globalThis) reportError(exception);
  else console.error(exception);
}

provide<IExceptionHandlerService>('$exceptionHandler', () => {
  const $log = inject('$log');
  return (exception, cause) => {
    reportException(exception);
    $log.warn(exception, cause);
  };
});
