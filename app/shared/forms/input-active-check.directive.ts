import { Directive, inject } from '@app/kit';

/** `input-active-check="{{ $ctrl.link }}"` greys out the icons in its element while the text is empty. */
@Directive({ selector: 'inputActiveCheck' })
export class InputActiveCheckDirective {
  constructor() {
    const { classList } = inject('$element')[0]!;
    inject('$attrs').$observe('inputActiveCheck', (text?: string) => {
      classList.toggle('input-active-check--inactive', !text);
    });
  }
}
