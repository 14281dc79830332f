import type { IHttpResponse, IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';
import '@app/data/loading/resource.service';
import { $txMeetings, $txMeetingsLocations, $txMeetingsRevisions } from './meetings.models';

@Injectable()
export class MeetingsFetcherService {
  private readonly $q = inject('$q');
  private readonly fetchers = inject('$txResourceService');
  private readonly meetings = inject($txMeetings);
  private readonly revisions = inject($txMeetingsRevisions);

  readonly fetchPlaces = this.fetchers.curryQueryResourceFetcher(inject($txMeetingsLocations));
  private readonly fetchProposals = this.fetchers.curryQueryResourceFetcher(this.meetings);
  private readonly fetchRevisions = this.fetchers.curryQueryResourceFetcher(this.revisions);
  private readonly fetchProposal = this.fetchers.currySingleResourceFetcher(this.meetings);
  private readonly fetchRevision = this.fetchers.currySingleResourceFetcher(this.revisions);

  /** With their revisions, which say when and where they are. */
  fetchMeetings(app: string): IPromise<unknown> {
    return this.$q.all([this.fetchProposals(app), this.fetchRevisions(app)]);
  }

  fetchMeeting(app: string, id: number | string): IPromise<void> {
    return this.fetchProposal(app, id).then(
      () => {
        const meeting = this.meetings.cache.getData(app)[id];
        return meeting && this.fetchRevision(app, meeting.selected_revision);
      },
      // A meeting of others is as good as none.
      (failure: IHttpResponse<unknown>) =>
        failure.status === 403 ? undefined : this.$q.reject(failure),
    );
  }
}
