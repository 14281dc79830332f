import type { IAttributes, IPromise, IQService, IScope } from 'angular';
import 'angular-translate';
import { angular, configure, Directive, inject, Injectable, KIT, Pipe, provide } from '@app/kit';
import {
  Languages,
  loadTable,
  tableNow,
  type LanguageCode,
  type Table,
  type TranslationKey,
} from './languages';

type Values = Record<string, string | number>;

/** The texts of AngularJS templates. They are plain: whoever puts one into the page puts it as text. */
export interface Translate {
  /** The text in the language in use; `{{name}}` in it takes the value of that name. */
  instant(key: TranslationKey, values?: Values): string;
  use(): LanguageCode;
  /** Switches once the table is there. */
  use(code: LanguageCode): IPromise<LanguageCode>;
}

declare module '@app/kit' {
  interface Services {
    $translate: Translate;
    translateFilter: Translate['instant'];
    unlessEnglishFilter: UnlessEnglishFilter['transform'];
    $translateProvider: angular.translate.ITranslateProvider;
  }
}

const TABLES = '$txTables';
const FILLING = '$txFilling';

export const translationModule = angular.module('tarvix.translation', [
  KIT,
  'pascalprecht.translate',
]);

export function LocaleConfig(): void {
  const provider = inject('$translateProvider');
  provider.registerAvailableLanguageKeys([...Languages]);
  provider.translations('en', { ...tableNow('en')! }).preferredLanguage('en');
  provider.useLoader(TABLES).useInterpolation(FILLING);
}
configure(translationModule, LocaleConfig);

provide(TABLES, () => {
  const $q: IQService = inject('$q');
  return ({ key }: { key: LanguageCode }): IPromise<Table> => $q.resolve(loadTable(key));
});

/** The library's own filling evaluates what stands between the braces, also in texts of attendees. */
@Injectable(FILLING)
export class Filling {
  setLocale(): void {
    // Every language is filled alike.
  }

  getInterpolationIdentifier(): string {
    return FILLING;
  }

  interpolate(text: string, values: Values = {}): string {
    return text.includes('{{')
      ? text.replace(/{{(\w+)}}/g, (_, name: string) => `${values[name] ?? ''}`)
      : text;
  }
}

/**
 * `<h2 translate="AGENDA_TITLE">` shows a text, `translate-values="{ name: $ctrl.name }"` fills it. It
 * looks up once and again when the language changes, where the filter does so on each digest.
 */
@Directive({ selector: 'translate' })
export class TranslateDirective {
  private readonly $translate = inject('$translate');
  private readonly element = inject('$element');
  private key = this.element.text().trim() as TranslationKey;
  private values?: Values;

  constructor() {
    const scope: IScope = inject('$scope');
    const attributes: IAttributes = inject('$attrs');
    const show = () => this.show();
    scope.$on('$destroy', inject('$rootScope').$on('$translateChangeSuccess', show));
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
    this.element.text(this.$translate.instant(this.key, this.values));
  }
}

/**
 * `{{ 'CLOSE' | unlessEnglish: 'Close Dialog' }}`: where the screens' own English is not the table's, it stays; any other
 * language has the text of the key, and none without one. Code asks `inject('unlessEnglishFilter')`.
 */
@Pipe({ name: 'unlessEnglish', pure: false })
export class UnlessEnglishFilter {
  private readonly $translate = inject('$translate');

  readonly transform = (key?: TranslationKey, english?: string, values?: Values): string => {
    if (english && this.$translate.use() === 'en') return english;
    return key ? this.$translate.instant(key, values) : '';
  };
}

// The library's directive of this name puts its texts into the page as markup.
configure(translationModule, () => {
  inject('$provide').decorator('translateDirective', [
    '$delegate',
    (directives: angular.IDirective[]) => directives.filter(({ controller }) => controller),
  ]);
});
