import { inject } from '@app/kit';
import { PeopleVisibility, type Person } from '@app/data/people/people.models';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { PeopleSearchKeys, PeopleService } from './people.service';

searchIn<Person>('people', () => {
  const people = inject(PeopleService);
  const visibility = inject(PeopleVisibility).cache;
  return {
    keys: PeopleSearchKeys,
    items: (module) => people.getListedPeople(module),
    title: (person) => person.getFullName(),
    detail({ app, company, job_title }) {
      const fields = visibility.single(app);
      const shown = [fields?.job_title && job_title, fields?.company && company];
      return shown.filter(Boolean).join(', ');
    },
    open: RecordScreens.person,
  };
});
