import type { INgModelController } from 'angular';
import { Directive } from '@app/kit';
import { isWebAddress } from '@app/data/requests/addresses';

/**
 * Takes only whole web addresses: `<input inputmode="url" ng-model=".." tx-web-address>`; the fault is
 * `url`. An input of the type "url" would not do: its check stops the page on some long texts.
 */
@Directive({ selector: 'txWebAddress', require: { field: 'ngModel' } })
export class WebAddressDirective {
  field!: INgModelController;

  $onInit(): void {
    this.field.$validators['url'] = (_value, text: string) => !text || isWebAddress(text);
  }
}
