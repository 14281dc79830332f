import type { IPromise } from 'angular';
import { forgetAnswers } from '@app/data/loading/throttle';
import { inject, Injectable } from '@app/kit';
import { LivePollGroup } from '../live-polling/live-polling.models';
import {
  ChoicePoll,
  Poll,
  PollChoice,
  PollGroup,
  PollIntermission,
  PollResponse,
  RatingPoll,
  SurveyModule,
  TextPoll,
  type PollRecord,
} from './surveys.models';

declare module '@app/kit' {
  interface Services {
    $txPollService: SurveysFetcherService;
  }
}

/** What a presenter changes while everybody watches is asked for more often. */
const LIVE_WINDOW = 3000;

/** Asks for the records of an event's surveys and live polls again. */
@Injectable('$txPollService')
export class SurveysFetcherService {
  private readonly $q = inject('$q');
  private readonly fetchers = inject('$txResourceService');
  private readonly token = inject('$txAuthToken');
  /** Of whom all answers are here, by event. */
  private readonly readOf = new Map<string, string>();

  readonly fetchPolls = this.fetchers.curryQueryResourceFetcher(inject(Poll));
  readonly fetchLivePollGroups = this.fetchers.curryQueryResourceFetcher(
    inject(LivePollGroup),
    LIVE_WINDOW,
  );
  readonly fetchPollGroups = this.fetchers.curryQueryResourceFetcher(inject(PollGroup));
  private readonly fetchOwnResponses = this.fetchers.curryQueryResourceFetcher(
    inject(PollResponse),
  );
  readonly fetchPollIntermissions = this.fetchers.curryQueryResourceFetcher(
    inject(PollIntermission),
  );
  readonly fetchRatingPolls = this.fetchers.curryQueryResourceFetcher(inject(RatingPoll));
  readonly fetchTextPolls = this.fetchers.curryQueryResourceFetcher(inject(TextPoll));
  readonly fetchChoicePolls = this.fetchers.curryQueryResourceFetcher(inject(ChoicePoll));
  readonly fetchPollChoices = this.fetchers.curryQueryResourceFetcher(
    inject(PollChoice),
    LIVE_WINDOW,
  );
  readonly fetchSurveyModule = this.fetchers.curryModuleResourceFetcher(inject(SurveyModule));

  /** What answers questions of a type. */
  fetchDetails(app: string, type: PollRecord['poll_type']): IPromise<void> {
    const { fetchChoicePolls: choice, fetchRatingPolls: rating, fetchTextPolls: text } = this;
    return { choice, rating, text }[type](app);
  }

  /** A visitor's own come as messages only: the list that the server has for them is empty, and would replace those. */
  fetchPollResponses(app: string): IPromise<void> {
    const user = this.token.getUsername();
    if (!user) return this.$q.resolve();
    return this.fetchOwnResponses(app).then(() => void this.readOf.set(app, user));
  }

  /** Whether all own answers are here, also those that were given on another device. */
  hasPollResponses(app: string): boolean {
    const user = this.token.getUsername();
    return !user || this.readOf.get(app) === user;
  }

  /** One may have come that is not here: whoever needs all of them has to read them again. */
  missPollResponses(app: string): void {
    forgetAnswers();
    this.readOf.delete(app);
  }

  /** All of a poll but the settings of its module. */
  fetch(app: string): IPromise<void> {
    return this.$q
      .all([
        this.fetchPolls(app),
        this.fetchLivePollGroups(app),
        this.fetchPollGroups(app),
        this.fetchPollResponses(app),
        this.fetchPollIntermissions(app),
        this.fetchRatingPolls(app),
        this.fetchTextPolls(app),
        this.fetchChoicePolls(app),
      ])
      .then(() => undefined);
  }
}
