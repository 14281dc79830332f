import { appOnShow } from '@app/data/app/app-on-show';
import { PeopleVisibility, type PersonRecord } from '@app/data/people/people.models';
import { inject } from '@app/kit';
import { shownTexts } from '@app/shared/search/search-text';
import { searchedList, type SearchedList } from '@app/shared/search/searched-list';

type Field = 'title' | 'first_name' | 'last_name' | 'job_title' | 'company' | 'about';

/** What the rows of people say. */
const ROW = ['title', 'first_name', 'last_name', 'job_title', 'company'] as const;

/** People with a search over those of their fields that the organiser shows. */
export function searchedPeople<T extends Pick<PersonRecord, (typeof ROW)[number]>>(
  all: () => readonly T[],
  fields: readonly (keyof T & Field)[] = ROW,
): SearchedList<T> {
  const app = appOnShow();
  const visibility = inject(PeopleVisibility).cache;
  return searchedList(
    all,
    (person) => shownTexts(person as Partial<PersonRecord>, fields, visibility.single(app)),
    () => [visibility.single(app)],
  );
}
