import { Injectable } from '@angular/core';
import type { FormControl } from '@angular/forms';
import { map, type Observable, startWith, takeUntil } from 'rxjs';
import { searchText } from './search-text';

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

  /** The items that hold the text in one of these fields. */
  getFilteredCollection<T>(items: readonly T[], text: string, keys: readonly (keyof T)[]): T[] {
    const wanted = searchText(text);
    return items.filter((item) =>
      keys.some((key) => searchText(String(item[key])).includes(wanted)),
    );
  }
}
