import { inject } from '@app/kit';
import {
  fullName,
  PeopleModule,
  PeopleVisibility,
  type Person,
} from '@app/data/people/people.models';
import { searchIn } from '@app/shared/search/search-sources';
import { shownTexts } from '@app/shared/search/search-text';
import { RecordScreens } from '@app/shell/links/record-screens';
import './people-fetcher.service';
import { PeopleSearchKeys, PeopleService } from './people.service';

searchIn<Person>('people', () => {
  const people = inject(PeopleService);
  const visibility = inject(PeopleVisibility).cache;
  const settings = inject(PeopleModule).cache;
  const fetcher = inject('$txPeopleService');
  return {
    keys: [(person) => shownTexts(person, PeopleSearchKeys, visibility.single(person.app))],
    items(module) {
      const { app, id } = module;
      // Without these nobody is found. When they come, all is looked through again.
      if (!visibility.single(app)) fetcher.fetchPeopleVisibility(app).catch(() => undefined);
      if (!settings.single(id)) fetcher.fetchPeopleModule(app, id).catch(() => undefined);
      return people.getListedPeople(module);
    },
    title({ app, first_name, last_name }) {
      const fields = visibility.single(app);
      return fullName(fields?.first_name ? first_name : '', fields?.last_name ? last_name : '');
    },
    detail({ app, company, job_title }) {
      const fields = visibility.single(app);
      const shown = [fields?.job_title && job_title, fields?.company && company];
      return shown.filter(Boolean).join(', ');
    },
    open: RecordScreens.person,
  };
});
