import { Directive } from '@app/kit';
import { FieldVisibilityDirective } from '@app/shared/visibility/field-visibility.directive';
import { CompanyVisibility, type CompanyVisibilityRecord } from './companies.models';

/** `<p if-company-field-visible="email|phone_number">` */
@Directive({ selector: 'ifCompanyFieldVisible', require: { txApp: '^^txApp' } })
export class IfCompanyFieldVisibleDirective extends FieldVisibilityDirective<CompanyVisibilityRecord> {
  constructor() {
    super(CompanyVisibility, 'ifCompanyFieldVisible');
  }
}
