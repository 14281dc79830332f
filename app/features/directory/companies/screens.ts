// What the companies' states show: loaded when the first of them is opened.
import './companies-module/companies-module.component';
import './companies-module/companies-module-group.component';
import './companies-module/companies-module-list.component';
import './company-card/company-card.component';
import './company-group-list/company-group-list.component';
