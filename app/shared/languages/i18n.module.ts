import uiRouter from '@uirouter/angularjs';
import { angular, Directive, inject, onRun } from '@app/kit';
import './i18n.service';
import './translation';

export const i18nModule = angular.module('tarvix.components.i18n', [uiRouter]);

/** Follows the language chosen for the event on show, also when the attendee moves to another event. */
onRun(i18nModule, () => {
  const $stateParams = inject('$stateParams');
  const i18n = inject('i18nService');
  const interceptor = inject('$txLanguageInterceptor');
  inject('$rootScope').$watch(
    () => i18n.getLanguage($stateParams['appUrl']),
    (code, before) => {
      if (code === before) return;
      interceptor.setLanguage(code);
      if (code) void i18n.showTexts(code);
    },
  );
});

/** Names the event's language on an element for styles: "translate-ar". */
@Directive({ selector: 'translateClasses' })
export class TranslateClassesDirective {
  constructor() {
    const element = inject('$element');
    const tokens = inject('i18nTokenService');
    const appUrl: string = inject('$stateParams')['appUrl'];
    inject('$scope').$watch(
      () => tokens.get(appUrl),
      (code, before) => {
        element.removeClass(`translate-${before}`);
        if (code) element.addClass(`translate-${code}`);
      },
    );
  }
}
