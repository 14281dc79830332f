import { inject } from '@app/kit';

const KEY = 'search';

/**
 * What is typed into a list's search. Whoever comes back from a result finds it again:
 *
 *   readonly search = keptSearch();
 *   <tx-search ng-model="$ctrl.search.text"></tx-search>
 */
export function keptSearch(history = inject('$txNavigation')): { text: string } {
  // The screen notes itself in the history only after its fields are made.
  let text: string | undefined;
  return {
    get text() {
      return (text ??= (history.getData(KEY) as string | undefined) ?? '');
    },
    set text(typed) {
      text = typed;
      history.setData(KEY, typed);
    },
  };
}
