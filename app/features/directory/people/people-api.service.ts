import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import type { PersonRecord } from '@app/data/people/people.models';
import { HttpClient } from '@app/data/requests/http-client';
import { publish } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    peopleApiService: PeopleApiService;
  }
}

@Injectable({ providedIn: 'root' })
export class PeopleApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  /** A person as the server has them; no cache keeps the answer. */
  getPerson(app: string, id: number): Observable<PersonRecord> {
    return this.http.get(this.environment.url('apps/:app/peoples/:id/', { app, id }));
  }
}

publish('peopleApiService', PeopleApiService);
