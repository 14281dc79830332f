import { inject } from '@app/kit';
import { records, type Records } from '@app/data/loading/records';
import { OwnPersonService } from './own-person.service';

/** `records()` for what belongs to whoever is signed in: nothing of it can be told before it is known who that is. */
export function ownRecords<T, K extends string = never>(
  sources: Parameters<typeof records<T, K>>[0],
): Records<T, K> {
  const own = inject(OwnPersonService);
  const token = inject('$txAuthToken');
  const found = records(sources);
  return {
    get record() {
      return found.record;
    },
    get state() {
      if (token.getPerson()) return found.state;
      return own.hasFailed ? 'failed' : 'loading';
    },
    get lists() {
      return found.lists;
    },
    again() {
      if (own.hasFailed) own.follow().catch(() => undefined);
      found.again();
    },
  };
}
