import { provideTranslateService, TranslateLoader } from '@ngx-translate/core';
import { defer, of } from 'rxjs';
import { loadTable, tableNow, type LanguageCode } from './languages';

/** Both layers read the same tables: one that is there shows at once, else it is loaded. */
export function HttpLoaderFactory(): TranslateLoader {
  return {
    getTranslation(code: LanguageCode) {
      const table = tableNow(code);
      return table ? of(table) : defer(() => loadTable(code));
    },
  };
}

/** The texts of Angular templates: `{{ 'AGENDA_TITLE' | translate }}` with its `TranslatePipe`. */
export const newerTranslation = provideTranslateService({
  lang: 'en',
  loader: { provide: TranslateLoader, useFactory: HttpLoaderFactory },
});
