import { Component } from '@app/kit';
import { fullName, type PersonRecord } from '@app/data/people/people.models';
import '@app/shared/people/person-icon.component';
import style from './author-thumbnail.component.css';

/** Who wrote something; what stands inside the element shows below the name. */
@Component({
  selector: 'txFeedAuthorThumbnail',
  inputs: { author: '<' },
  transclude: true,
  template: `
    <tx-person-icon-vd person="$ctrl.getPerson()"></tx-person-icon-vd>
    <span class="is-wide">
      <strong>{{ $ctrl.getFullName() }}</strong>
      <span class="tx-soft tx-small" ng-transclude></span>
    </span>
  `,
  style,
})
export class FeedAuthorThumbnailComponent {
  author?: PersonRecord;

  getPerson(): PersonRecord | undefined {
    return this.author;
  }

  getFullName(): string {
    return fullName(this.author?.first_name, this.author?.last_name);
  }
}
