import { Component } from '@app/kit';

/** The column of a feed: what attendees write with, and what they have written. */
@Component({
  selector: 'txFeedContainer',
  transclude: { header: '?txFeedHeader', content: '?txFeedContent' },
  template: `
    <div class="tx-page">
      <div ng-transclude="header"></div>
      <div ng-transclude="content"></div>
    </div>
  `,
})
export class FeedContainerComponent {}
