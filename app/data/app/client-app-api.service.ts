import { Injectable, inject } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { EnvironmentService } from '../environment/environment.service';
import { readJson } from '../requests/read-json';
import type { AppRecord } from './app.models';

/** Reads an event's record without login, language or error dialogs. */
@Injectable({ providedIn: 'root' })
export class ClientAppApiService {
  private readonly environment = inject(EnvironmentService);

  getApp(app: string): Observable<AppRecord> {
    return defer(() => readJson<AppRecord>(this.environment.url('apps/:app/', { app })));
  }
}
