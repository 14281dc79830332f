import { Injectable } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { map, type Observable, startWith, takeUntil } from 'rxjs';
import { searchOver } from './search-text';

/** For a list below a search field in an Angular screen. */
@Injectable({ providedIn: 'root' })
export class ListSearchService {
  /** What is typed: now, and after each change. */
  getSearchObservable(
    control: FormControl<string | null>,
    until: Observable<unknown>,
  ): Observable<string> {
    return control.valueChanges.pipe(
      startWith(control.value),
      map((text) => text ?? ''),
      takeUntil(until),
    );
  }

  /** The items that hold the typed words in these fields. */
  getFilteredCollection<T extends object>(
    items: readonly T[],
    text: string,
    keys: readonly (keyof T)[],
  ): T[] {
    return items.filter(searchOver((item: T) => keys.map((key) => String(item[key])))(text));
  }
}
