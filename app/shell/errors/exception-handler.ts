import type { IExceptionHandlerService } from 'angular';
import { inject, provide } from '@app/kit';

/**
 * What the older layer catches is told to the page as any uncaught error is: a crash reporter that the
 * deployment puts into the page listens there.
 */
provide<IExceptionHandlerService>('$exceptionHandler', () => {
  const $log = inject('$log');
  return (exception, cause) => {
    globalThis.reportError?.(exception);
    $log.warn(exception, cause);
  };
});
