import { Directive, inject } from '@app/kit';

const RIGHT_TO_LEFT = /^\p{Script=Arabic}/u;

/**
 * Marks a text by its script, for the styles of the Arabic interface: `align-language="$ctrl.name"`. Every
 * text field has it, for what is typed there.
 */
@Directive({ selector: 'alignLanguage' })
export class AlignLanguageDirective {
  constructor() {
    const { classList } = inject('$element')[0]!;
    const { alignLanguage, ngModel } = inject('$attrs');
    inject('$scope').$watch((alignLanguage || ngModel) as string, (text: unknown) => {
      const isRightToLeft = typeof text === 'string' && RIGHT_TO_LEFT.test(text);
      classList.toggle('align-language', isRightToLeft);
      classList.toggle('align-language-right', !isRightToLeft);
    });
  }
}

@Directive({ selector: 'input', restrict: 'E' })
export class AlignInputDirective extends AlignLanguageDirective {}

@Directive({ selector: 'textarea', restrict: 'E' })
export class AlignTextareaDirective extends AlignLanguageDirective {}
