import { filter, map, type Observable } from 'rxjs';
import '@app/data/realtime/ably-messaging.service';
import type { EventRecord } from '@app/data/record';
import { inject } from '@app/kit';

interface Message<R> {
  name?: string;
  record: R;
}

/**
 * What the event on show tells about records of a kind. The channels of events that were open before are still joined,
 * and their records may bear the same ids.
 */
export function streamMessages<R extends EventRecord>(model: string): Observable<Message<R>> {
  const app = inject('$uiRouterGlobals').params['appUrl'] as string;
  return inject('ablyMessagingService')
    .getMessageStream([model])
    .pipe(
      map(({ name, data }) => ({ name, record: JSON.parse(data as string) as R })),
      filter(({ record }) => record.app === app),
    );
}
