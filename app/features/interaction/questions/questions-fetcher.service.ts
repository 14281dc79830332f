import type { IPromise } from 'angular';
import { inject, Injectable } from '@app/kit';
import { Qanda, QandaModule, QandaQuestion, QandaVote } from './questions.models';

declare module '@app/kit' {
  interface Services {
    $txQandaService: QuestionsFetcherService;
  }
}

const VOTES_WINDOW = 3000;

@Injectable('$txQandaService')
export class QuestionsFetcherService {
  private readonly resources = inject('$txResourceService');
  private readonly $q = inject('$q');

  readonly fetchQanda = this.resources.currySingleResourceFetcher(inject(Qanda));
  readonly fetchQandas = this.resources.curryQueryResourceFetcher(inject(Qanda));
  readonly fetchQandaQuestions = this.resources.curryQueryResourceFetcher(inject(QandaQuestion));
  readonly fetchQandaVotes = this.resources.curryQueryResourceFetcher(
    inject(QandaVote),
    VOTES_WINDOW,
  );
  readonly fetchQandaModule = this.resources.curryModuleResourceFetcher(inject(QandaModule));

  fetch(app: string): IPromise<unknown> {
    return this.$q.all([
      this.fetchQandas(app),
      this.fetchQandaQuestions(app),
      this.fetchQandaVotes(app),
    ]);
  }
}
