import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { HttpClient } from '@app/data/requests/http-client';
import { listOf } from '@app/data/requests/list-of';
import { publish } from '@app/kit';
import type { ListedDocument } from './documents.models';

declare module '@app/kit' {
  interface Services {
    documentsApiService: DocumentsApiService;
  }
}

const FIELDS = 'id,name,mimetype,icon_toggle,thumbnail,link';

@Injectable({ providedIn: 'root' })
export class DocumentsApiService {
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  /** The documents of a module, chosen and ordered by the server. */
  getDocuments(app: string, module: number): Observable<ListedDocument[]> {
    const path = this.environment.url('apps/:app/modules/:module/document/documents/', {
      app,
      module,
    });
    return this.http.get(`${path}?fields=${FIELDS}`).pipe(map(listOf<ListedDocument>));
  }
}

publish('documentsApiService', DocumentsApiService);
