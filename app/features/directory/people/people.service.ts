import { inject, Injectable } from '@app/kit';
import { People, PeopleModule, type Person } from '@app/data/people/people.models';
import type { Module } from '@app/shell/modules/modules.models';

export const PeopleSearchKeys = ['title', 'first_name', 'last_name', 'job_title', 'about'] as const;

@Injectable()
export class PeopleService {
  private readonly people = inject(People).cache;
  private readonly settings = inject(PeopleModule).cache;

  /** As the server lists them: without those who are in no such list. */
  getListedPeople(module: Pick<Module, 'id' | 'app'>): readonly Person[] {
    const people = this.getPeopleForModule(module) ?? [];
    return people.filter((person) => person.show_in_people_modules !== false);
  }

  /** The people that a module's settings name; nothing when they do so in a way that is not known. */
  getPeopleForModule({ id, app }: Pick<Module, 'id' | 'app'>): readonly Person[] | undefined {
    const settings = this.settings.single(id);
    if (!settings) return [];
    switch (settings.people_display) {
      case 'all':
        return this.people.query({ app });
      case 'people':
        return this.people.query(settings.people);
      case 'peoplegroups':
        return this.people.query({ app }, (person) =>
          person.peoplegroups?.some((group) => settings.peoplegroups.includes(group)),
        );
      default:
        return undefined;
    }
  }
}
