import { Injectable, inject } from '@angular/core';
import { EMPTY, from, type Observable } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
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

  /** Gives the chosen filter, or nothing when the dialog was dismissed. With nothing to offer it just ends. */
  show(data: FilterDialogData): Observable<SessionFilter | undefined> {
    if (data.allFilters.length === 0 && data.allLocations.length === 0) return EMPTY;
    return from(this.open(data));
  }

  private async open(data: FilterDialogData): Promise<SessionFilter | undefined> {
    const { FilterDialogComponent } = await import('./filter-dialog.component');
    const label = this.polyfills.get('$translate').instant('TRACKS_DIALOG_TITLE');
    const options = { label, inputs: { data }, size: 'large' } as const;
    return this.polyfills.get('$txDialog').open(FilterDialogComponent, options).result;
  }
}

publish('filterService', FilterService);
