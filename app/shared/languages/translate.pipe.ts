import { Pipe } from '@angular/core';
import { translate } from './translation';

/** The texts of Angular templates: `{{ 'AGENDA_TITLE' | translate }}`. */
@Pipe({ name: 'translate', pure: false })
export class TranslatePipe {
  readonly transform = translate;
}
