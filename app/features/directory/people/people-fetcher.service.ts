import { inject, Injectable } from '@app/kit';
import { People, PeopleModule, PeopleVisibility, SocialInfo } from '@app/data/people/people.models';

declare module '@app/kit' {
  interface Services {
    $txPeopleService: PeopleFetcherService;
  }
}

/** Asks for the records of an event's people again. */
@Injectable('$txPeopleService')
export class PeopleFetcherService {
  private readonly fetchers = inject('$txResourceService');

  readonly fetchPeopleModule = this.fetchers.curryModuleResourceFetcher(inject(PeopleModule));
  readonly fetchSocialInfo = this.fetchers.curryQueryResourceFetcher(inject(SocialInfo));
  readonly fetchPeople = this.fetchers.curryQueryResourceFetcher(inject(People));
  readonly fetchPerson = this.fetchers.currySingleResourceFetcher(inject(People));
  readonly fetchPeopleVisibility = this.fetchers.curryEventResourceFetcher(
    inject(PeopleVisibility),
  );
}
