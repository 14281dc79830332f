import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { EnvironmentService } from '../environment/environment.service';
import { apiPath } from '../requests/addresses';
import type { AppRecord } from './app.models';

/** Reads an event's record without login, language or error dialogs. */
@Injectable({ providedIn: 'root' })
export class ClientAppApiService {
  private readonly http = inject(HttpClient);
  private readonly environment = inject(EnvironmentService);

  getApp(app: string): Observable<AppRecord> {
    return this.http.get<AppRecord>(this.environment.API_URL + apiPath('apps/:app/', { app }));
  }
}
