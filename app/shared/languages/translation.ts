import { signal } from '@angular/core';
import type { IAttributes, IScope } from 'angular';
import { Subject } from 'rxjs';
import { Directive, inject, Pipe, provide } from '@app/kit';
import { tableNow, type LanguageCode, type TranslationKey } from './languages';

type Values = Record<string, string | number>;

/** The texts of AngularJS templates. They are plain: whoever puts one into the page puts it as text. */
export interface Translate {
  /** The text in the language in use; `{{name}}` in it takes the value of that name. */
  instant(key: TranslationKey, values?: Values): string;
}

declare module '@app/kit' {
  interface Services {
    $translate: Translate;
    unlessEnglishFilter: UnlessEnglishFilter['transform'];
  }
}

/** In both layers. Angular's templates follow the signal, and AngularJS's filters look on each digest. */
const language = signal<LanguageCode>('en');
export const languageNow = language.asReadonly();
export const languageChanged$ = new Subject<void>();

/** Has all texts in a language whose table is loaded. */
export function speak(code: LanguageCode): void {
  language.set(code);
  languageChanged$.next();
}

/** What is no key, as what attendees write, stays as it is. */
export function translate(key: TranslationKey, values: Values = {}): string {
  const table = tableNow(language())!;
  if (!Object.hasOwn(table, key)) return key;
  return table[key].replace(/{{(\w+)}}/g, (_, name: string) => `${values[name] ?? ''}`);
}

provide('$translate', (): Translate => ({ instant: translate }));

@Pipe({ name: 'translate', pure: false })
export class TranslateFilter {
  readonly transform = translate;
}

/**
 * `<h2 translate="AGENDA_TITLE">` shows a text, `translate-values="{ name: $ctrl.name }"` fills it. It
 * looks up once and again when the language changes, where the filter does so on each digest.
 */
@Directive({ selector: 'translate' })
export class TranslateDirective {
  private readonly element = inject('$element');
  private key = this.element.text().trim() as TranslationKey;
  private values?: Values;

  constructor() {
    const scope: IScope = inject('$scope');
    const attributes: IAttributes = inject('$attrs');
    const show = () => this.show();
    const changes = languageChanged$.subscribe(show);
    scope.$on('$destroy', () => changes.unsubscribe());
    attributes.$observe<TranslationKey>('translate', (key) => {
      if (key) this.key = key;
      this.show();
    });
    if (attributes['translateValues']) {
      scope.$watchCollection(attributes['translateValues'], (values: Values) => {
        this.values = values;
        this.show();
      });
    }
  }

  private show(): void {
    this.element.text(translate(this.key, this.values));
  }
}

/**
 * `{{ 'CLOSE' | unlessEnglish: 'Close Dialog' }}`: where the screens' own English is not the table's, it stays; any other
 * language has the text of the key, and none without one. Code asks `inject('unlessEnglishFilter')`.
 */
@Pipe({ name: 'unlessEnglish', pure: false })
export class UnlessEnglishFilter {
  readonly transform = (key?: TranslationKey, english?: string, values?: Values): string => {
    if (english && language() === 'en') return english;
    return key ? translate(key, values) : '';
  };
}
