import { Component } from '@app/kit';
import '@app/features/agenda/maps';
import '@app/shared/buttons/contact-button.component';
import type { Company } from '../companies.models';
import '../if-company-field-visible.directive';
import type { CompanyCardComponent } from './company-card.component';
import template from './company-head.component.html';
import style from './company-head.component.css';

/** Who a company is, where it stands and how to reach it. */
@Component({
  selector: 'txCompanyCardHeader',
  inputs: { company: '<' },
  require: { card: '^^txCompanyCard' },
  template,
  style,
})
export class CompanyHeadComponent {
  company!: Company;
  card!: CompanyCardComponent;

  isLogoVisible(): boolean {
    return this.card.getCompanyVisibility()?.logo === true;
  }
}
