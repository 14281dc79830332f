import { Injectable, inject } from '@angular/core';
import { defer, type Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { HttpClient } from '@app/data/requests/http-client';

/** What the file store wants to see with a file. */
export interface UploadForm {
  /** Ends with "/". */
  url: string;
  fields: Record<string, string>;
}

/** Asks the backend for a form with which one file may be put into the store. */
@Injectable({ providedIn: 'root' })
export class AwsService {
  private readonly http = inject(HttpClient);
  private readonly environment = inject(EnvironmentService);

  getUploadUrl(app: string, filename: string): Observable<UploadForm> {
    const url = this.environment.url('apps/:app/get-upload-url/', { app });
    return defer(() => this.http.post<UploadForm>(url, { filename }));
  }
}
