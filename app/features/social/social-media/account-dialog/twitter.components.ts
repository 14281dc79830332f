import { Component, inject, intoPage } from '@app/kit';
import { accountUrl } from '../accounts';
import './twitter-widgets.service';

/** What an account has written; until that shows, a link to it. */
@Component({
  selector: 'txTwitterTimeline',
  inputs: { username: '<' },
  template: `
    <a
      class="tx-button"
      target="_system"
      ng-if="!$ctrl.isDrawn"
      ng-href="{{ $ctrl.getUrl() }}"
      translate="SOCIAL_MEDIA_VIEW_ON_TWITTER"
    ></a>
  `,
})
export class TwitterTimelineComponent {
  username!: string;
  isDrawn = false;
  private readonly element = inject('$element')[0]!;
  private readonly widgets = inject('TwitterWidgets');
  private isStarted = false;

  $onInit(): void {
    this.widgets.load();
  }

  $doCheck(): void {
    if (this.isStarted || !this.widgets.isInitialised()) return;
    this.isStarted = true;
    const { username } = this;
    void this.widgets
      .getTwitter()!
      .widgets.createTimeline({ sourceType: 'profile', screenName: username }, this.element, {
        width: '100%',
        height: '100%',
        related: username,
      })
      .then(intoPage((timeline) => (this.isDrawn = !!timeline)));
  }

  getUrl(): string {
    return accountUrl('twitter', this.username);
  }
}

/** Offers to write about the event. */
@Component({ selector: 'txTwitterHashtagsButton', inputs: { hashtags: '<' } })
export class TwitterHashtagsButtonComponent {
  hashtags?: readonly string[];
  private readonly element = inject('$element')[0]!;
  private readonly widgets = inject('TwitterWidgets');
  private isStarted = false;

  $doCheck(): void {
    if (this.isStarted || !this.hashtags?.length || !this.widgets.isInitialised()) return;
    this.isStarted = true;
    const hashtags = this.hashtags.map((tag) => tag.slice(1)).join();
    const options = { size: 'large', hashtags };
    void this.widgets.getTwitter()!.widgets.createHashtagButton('/', this.element, options);
  }
}
