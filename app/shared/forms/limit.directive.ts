import type { INgModelController } from 'angular';
import { Directive, inject } from '@app/kit';

/**
 * `<input ng-model="$ctrl.title" tx-limit="128" />` shows how much of the allowed length is used. A longer
 * text makes the field invalid, with the error "maxlength".
 */
@Directive({ selector: 'txLimit', require: { field: 'ngModel' } })
export class LimitDirective {
  private readonly field!: INgModelController;
  private readonly input = inject('$element')[0]!;
  private readonly limit = Number(inject('$attrs')['txLimit']);
  private readonly counter = document.createElement('span');

  $onInit(): void {
    this.counter.className = 'tx-counter';
    // As wide as it can get: the label beside it breaks once and for all.
    this.counter.style.minWidth = `${2 * String(this.limit).length + 1}ch`;
    // The counter lies inside the label, whose text names the field.
    this.counter.setAttribute('aria-hidden', 'true');
    this.input.after(this.counter);
    this.field.$validators['maxlength'] = (_value: unknown, text: unknown) => {
      const { length } = Array.from(String(text || ''));
      this.counter.textContent = `${length}/${this.limit}`;
      return length <= this.limit;
    };
  }
}
