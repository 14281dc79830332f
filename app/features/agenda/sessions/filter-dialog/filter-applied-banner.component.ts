import { Component } from '@app/kit';
import template from './filter-applied-banner.component.html';
import style from './filter-applied-banner.component.css';

/** Reminds attendees that a filter hides sessions, and takes it away. */
@Component({
  selector: 'txFilterAppliedBanner',
  inputs: { clear: '&' },
  template,
  style,
})
export class FilterAppliedBannerComponent {
  clear!: () => void;
}
