import { filter, type Observable } from 'rxjs';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';

interface Told {
  name: string;
  /** As JSON text. */
  data: string;
}

/** The service whose streams features follow, over messages that the test tells. */
export function messagesFrom(told$: Observable<Told>): AblyMessagingService {
  const getMessageStream = (models: readonly string[]) =>
    told$.pipe(filter(({ name }) => models.includes(name.split('.')[0]!)));
  return Object.assign(Object.create(AblyMessagingService.prototype) as AblyMessagingService, {
    getMessageStream,
  });
}
