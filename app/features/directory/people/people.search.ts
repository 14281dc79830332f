import type { IPromise } from 'angular';
import { memoize, noop } from 'es-toolkit';
import { throttle } from '@app/data/loading/throttle';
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
  // All is looked through again with each change of any record: what fails is asked for again after a minute.
  const need = memoize((_name: string) =>
    throttle((fetch: () => IPromise<void>) => fetch().catch(noop)),
  );
  return {
    keys: [(person) => shownTexts(person, PeopleSearchKeys, visibility.single(person.app))],
    items(module) {
      const { app, id } = module;
      // Without these nobody is found.
      if (!visibility.single(app)) void need(app)(() => fetcher.fetchPeopleVisibility(app));
      if (!settings.single(id)) void need(`${app}/${id}`)(() => fetcher.fetchPeopleModule(app, id));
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
