import { appOnShow } from '@app/data/app/app-on-show';
import { records, type Records } from '@app/data/loading/records';
import { PeopleVisibility, type PeopleVisibilityRecord } from '@app/data/people/people.models';
import { inject } from '@app/kit';
import './people-fetcher.service';

/**
 * Which fields of people the organisers show. Where an event does not open with it, whoever shows people asks for it:
 * call this in a field of a component.
 */
export function visibleFields(): Records<PeopleVisibilityRecord> {
  const app = appOnShow();
  const fetcher = inject('$txPeopleService');
  const { cache } = inject(PeopleVisibility);
  const cached = () => cache.single(app);
  return records({
    record: {
      cached,
      ask: async () => void (cached() ?? (await fetcher.fetchPeopleVisibility(app))),
    },
  });
}
