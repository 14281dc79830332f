import { Component, inject } from '@app/kit';
import { Outbox } from '@app/shared/forms/outbox';
import { OwnPersonService } from '@app/features/account/profile';
import '@app/shared/forms/field-messages.directive';
import '@app/shared/forms/limit.directive';
import '../activity-feed.service';
import { FeedModerationService } from '../feed-moderation.service';
import type { FeedPostComponent } from '../feed-post/feed-post.component';
import { FeedPostComment, type CommentRecord } from '../feed.models';
import template from './comment-submit.component.html';

/** Where the attendee writes a comment. */
@Component({
  selector: 'txFeedPostCommentSubmit',
  require: { post: '^^txFeedPost' },
  template,
})
export class FeedPostCommentSubmitComponent {
  private readonly post!: FeedPostComponent;
  private readonly Comment = inject(FeedPostComment);
  private readonly feed = inject('activityFeedService');
  private readonly moderation = inject(FeedModerationService);
  private readonly own = inject(OwnPersonService);

  readonly outbox = new Outbox<CommentRecord>({
    place: () => `comment ${this.post.getId()}`,
    getListed: () => this.feed.find(this.post.getId())?.comments,
    isOwn: (comment) => this.moderation.isMine(comment),
    ask: () => this.feed.readPost(this.post.getAppUrl(), this.post.getId()),
  });

  async submit(): Promise<void> {
    const place = {
      app: this.post.getAppUrl(),
      module: this.post.getModuleId(),
      feed_post: this.post.getId(),
    };
    await this.outbox.send(async (text) => {
      const author = await this.own.ready();
      if (!author) return undefined;
      const comment = await new this.Comment({ ...place, author: author.id, text }).$save();
      this.feed.onSubmitComment(comment.feed_post, comment, author);
      return comment;
    });
  }
}
