import { inject } from '@app/kit';
import type { Person } from '@app/data/people/people.models';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { PeopleSearchKeys, PeopleService } from './people.service';

searchIn<Person>('people', () => {
  const people = inject(PeopleService);
  return {
    keys: PeopleSearchKeys,
    items: (module) => people.getPeopleForModule(module),
    title: (person) => person.getFullName(),
    detail: ({ job_title, company }) => [job_title, company].filter(Boolean).join(', '),
    open: RecordScreens.person,
  };
});
