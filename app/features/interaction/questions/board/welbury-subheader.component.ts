import { $txCustomFieldValue } from '@app/data/custom-fields/custom-fields.models';
import { Component, inject } from '@app/kit';
import type { QuestionComponent } from './question.component';

/** Only one event's organisers want it: the asker's company and country, which is their first custom field. */
@Component({
  selector: 'txBespokeWelburyQandaSubheader',
  require: { row: '^^txQandaQuestionListItem' },
  template: '<span>{{ $ctrl.getText() }}</span>',
})
export class WelburySubheaderComponent {
  row!: QuestionComponent;
  private readonly values = inject($txCustomFieldValue).cache;

  getText(): string | undefined {
    const asker = this.row.getAsker();
    if (!asker) return undefined;
    const parts = [asker.company, this.getCountryCustomField(asker.id)].filter(Boolean);
    return parts.length > 0 ? ` - ${parts.join(', ')}` : undefined;
  }

  private getCountryCustomField(person: number): string | undefined {
    return this.values.query({ object_id: String(person) })[0]?.value;
  }
}
