import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import type { Page } from '@app/data/loading/pages';
import { HttpClient } from '@app/data/requests/http-client';
import type { BoardRecord, QuestionRecord, VoteRecord } from './questions.models';

@Injectable({ providedIn: 'root' })
export class QandaApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  /** `ordering` names fields of questions, separated by commas; "-" before one puts the highest first. */
  getQuestions(
    app: string,
    board: number,
    ordering: string,
    page: number,
    limit: number,
  ): Observable<Page<QuestionRecord>> {
    const path = this.environment.url('apps/:app/qanda-questions/table/', { app });
    const query = `qanda=${board}&ordering=${ordering}&offset=${page * limit}&limit=${limit}`;
    return this.http.get(`${path}?${query}`);
  }

  /** All votes of the event. */
  getVotes(app: string): Observable<VoteRecord[]> {
    return this.http.get(this.environment.url('apps/:app/qanda-votes/', { app }));
  }

  getQAndA(app: string, board: number): Observable<BoardRecord> {
    return this.http.get(this.environment.url('apps/:app/qanda/:board/', { app, board }));
  }
}
