import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { FilterRadioState } from './filter-dialog.service';

/** The round mark of a row: empty, filled, or half for a track of which a part is chosen. */
@Component({
  selector: 'tx-filter-custom-radio',
  template: '',
  styleUrl: './filter-custom-radio.component.css',
  host: {
    '[class.is-checked]': 'state() === states.Checked',
    '[class.is-intermediate]': 'state() === states.Intermediate',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FilterCustomRadioComponent {
  readonly state = input.required<FilterRadioState>();
  protected readonly states = FilterRadioState;
}
