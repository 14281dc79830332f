import {
  BehaviorSubject,
  catchError,
  distinctUntilChanged,
  map,
  of,
  shareReplay,
  switchMap,
  tap,
  type Observable,
} from 'rxjs';
import { Component, inject, lifetime } from '@app/kit';
import { SearchService, type SearchIndexEntry, type SearchResult } from '../search.service';
import { WHOLE } from './search-results-section.component';
import style from './search-results.component.css';
import template from './search-results.component.html';

/** Finds a text in everything that the event holds. */
@Component({
  selector: 'txSearchResults',
  template,
  style,
  inputs: { search: '<', index: '<' },
})
export class SearchResultsComponent {
  search = '';
  /** As it is now, and again when records arrive. */
  index!: Observable<readonly SearchIndexEntry[]>;
  results: readonly SearchResult[] = [];
  private readonly $state = inject('$state');
  private readonly element = inject('$element')[0]!;
  private readonly life = lifetime();
  private readonly navigation = inject('$txNavigation');
  private readonly service = inject(SearchService);

  private readonly submitted$ = new BehaviorSubject('');
  readonly loading$ = new BehaviorSubject(false);
  readonly results$: Observable<readonly SearchResult[]> = this.submitted$.pipe(
    distinctUntilChanged(),
    switchMap((text) => this.find(text)),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly hasResults$ = this.results$.pipe(map((results) => results.length > 0));
  readonly resultsCount$ = this.results$.pipe(map((results) => results.length));
  readonly resultsItemCount$ = this.results$.pipe(
    map((results) => results.reduce((sum, { items }) => sum + items.length, 0)),
  );

  $onInit(): void {
    this.navigation.stamp();
    this.life.follow(this.results$, (results) => (this.results = results));
    this.uiOnParamsChanged(this);
  }

  /** The menu has a search, too. */
  uiOnParamsChanged({ search }: { search?: string }): void {
    this.search = (search ?? '').trim();
    const before = this.submitted$.value;
    if (before && this.search !== before) this.navigation.setData(WHOLE, []);
    this.submitted$.next(this.search);
  }

  $postLink(): void {
    if (!this.search) this.element.querySelector('input')?.focus();
  }

  onSubmit(): void {
    this.uiOnParamsChanged(this);
    void this.$state.go('.', { search: this.search }, { location: 'replace' });
  }

  /** Whether a text was searched, and nothing holds it. */
  isEmpty(): boolean {
    return !!this.submitted$.value && !this.loading$.value && this.results.length === 0;
  }

  /** A search that fails finds nothing; the next one runs. */
  private find(text: string): Observable<readonly SearchResult[]> {
    this.loading$.next(true);
    const index$ = text ? this.index : of([]);
    return index$.pipe(
      switchMap((index) => this.service.search(index, text)),
      catchError((error: unknown) => {
        console.error('The search failed.', error);
        return of([]);
      }),
      tap(() => this.loading$.next(false)),
    );
  }
}
