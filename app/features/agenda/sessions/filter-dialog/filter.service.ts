import { Injectable, inject } from '@angular/core';
import { EMPTY, from, type Observable } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import type { SessionFilter } from '../session-filter';
import { FilterDialogComponent, type FilterDialogData } from './filter-dialog.component';

declare module '@app/kit' {
  interface Services {
    filterService: FilterService;
  }
}

@Injectable({ providedIn: 'root' })
export class FilterService {
  private readonly polyfills = inject(PolyfillService);

  /** Gives the chosen filter, or nothing when the dialog was dismissed. With nothing to offer it just ends. */
  show(data: FilterDialogData): Observable<SessionFilter | undefined> {
    if (data.allFilters.length === 0 && data.allLocations.length === 0) return EMPTY;
    const label = this.polyfills.get('$translate').instant('TRACKS_DIALOG_TITLE');
    const dialog = this.polyfills
      .get('$txDialog')
      .open<SessionFilter, FilterDialogComponent>(FilterDialogComponent, {
        label,
        inputs: { data },
        size: 'large',
      });
    return from(dialog.result);
  }
}

publish('filterService', FilterService);
