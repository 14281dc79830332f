import { Injectable, inject } from '@angular/core';
import { defer, EMPTY, finalize, from, of, switchMap, type Observable } from 'rxjs';
import { LATE } from '@app/data/loading/throttle';
import { inTime } from '@app/data/loading/wait';
import { PolyfillService, publish } from '@app/kit';
import '@app/shell/errors/failures.service';
import type { SessionFilter } from '../session-filter';
import type { FilterDialogData } from './filter-dialog.component';

declare module '@app/kit' {
  interface Services {
    filterService: FilterService;
  }
}

@Injectable({ providedIn: 'root' })
export class FilterService {
  private readonly polyfills = inject(PolyfillService);

  /**
   * Gives the chosen filter, or nothing when the dialog was dismissed or did not come. With nothing to offer it just
   * ends. The dialog goes with whoever has asked for it.
   */
  show(data: FilterDialogData): Observable<SessionFilter | undefined> {
    if (data.allFilters.length === 0 && data.allLocations.length === 0) return EMPTY;
    return defer(() => this.load()).pipe(
      switchMap((Content) => {
        if (!Content) {
          this.polyfills.get('$txFailures').tell(undefined);
          return of(undefined);
        }
        const label = this.polyfills.get('$translate').instant('TRACKS_DIALOG_TITLE');
        const options = { label, inputs: { data }, size: 'large' } as const;
        const dialog = this.polyfills.get('$txDialog').open(Content, options);
        return from(dialog.result).pipe(finalize(() => dialog.close()));
      }),
    );
  }

  private async load() {
    const loading = import('./filter-dialog.component').catch(() => undefined);
    return (await inTime(loading, LATE))?.FilterDialogComponent;
  }
}

publish('filterService', FilterService);
