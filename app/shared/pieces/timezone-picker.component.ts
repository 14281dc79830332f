import { Component } from '@app/kit';

/** The places of the time-zone database: neither short names nor those of administrators. */
const names = Intl.supportedValuesOf('timeZone').filter((name) => /^(?!etc).*\//i.test(name));

let pickers = 0;

/** `<tx-timezone-picker ng-model="$ctrl.timezone">`: a field that offers the names with the typed text in them. */
@Component({
  selector: 'txTimezonePicker',
  inputs: { ngModel: '=?', disabled: '<?', required: '<?', name: '@', placeholder: '@' },
  template: `
    <label class="tx-field">
      <input
        list="{{ ::$ctrl.listId }}"
        name="{{ $ctrl.name }}"
        placeholder="{{ $ctrl.placeholder }}"
        aria-label="{{ $ctrl.placeholder }}"
        autocomplete="off"
        ng-disabled="$ctrl.disabled"
        ng-required="$ctrl.required"
        ng-model="$ctrl.typed"
        ng-change="$ctrl.choose()"
      />
      <span class="tx-error" role="status">{{ $ctrl.hasMatch ? '' : 'No matches found.' }}</span>
    </label>
    <datalist id="{{ ::$ctrl.listId }}">
      <option ng-repeat="name in ::$ctrl.names" value="{{ ::name }}"></option>
    </datalist>
  `,
})
export class TimezonePickerComponent {
  ngModel?: string;
  disabled?: boolean;
  required?: boolean;
  name?: string;
  placeholder?: string;
  typed = '';
  hasMatch = true;
  readonly names = names;
  readonly listId = `tx-timezones-${++pickers}`;

  $onInit(): void {
    this.typed = this.ngModel ?? '';
  }

  /** A text that is no name yet leaves the last choice. */
  choose(): void {
    const typed = this.typed?.toLowerCase() ?? '';
    this.hasMatch = names.some((name) => name.toLowerCase().includes(typed));
    if (names.includes(this.typed)) this.ngModel = this.typed;
  }
}
