import { Component, inject } from '@app/kit';
import { OwnPersonService } from '@app/features/account/profile';
import '@app/shared/forms/field-messages.directive';
import '@app/shared/forms/limit.directive';
import '../activity-feed.service';
import { drafts } from '../drafts';
import type { FeedPostComponent } from '../feed-post/feed-post.component';
import { FeedPostComment } from '../feed.models';
import template from './comment-submit.component.html';

/** Where the attendee writes a comment. */
@Component({
  selector: 'txFeedPostCommentSubmit',
  require: { post: '^^txFeedPost' },
  template,
})
export class FeedPostCommentSubmitComponent {
  draft!: { text: string; commenting: boolean };
  private readonly post!: FeedPostComponent;
  private readonly Comment = inject(FeedPostComment);
  private readonly draftOf = drafts();
  private readonly failures = inject('$txFailures');
  private readonly feed = inject('activityFeedService');
  private readonly own = inject(OwnPersonService);

  $onInit(): void {
    this.draft = this.draftOf(`comment ${this.post.getId()}`, { text: '', commenting: false });
  }

  async submit(): Promise<void> {
    const { draft } = this;
    if (draft.commenting) return;
    draft.commenting = true;
    const place = {
      app: this.post.getAppUrl(),
      module: this.post.getModuleId(),
      feed_post: this.post.getId(),
    };
    try {
      const author = await this.own.ready();
      if (author) {
        const comment = new this.Comment({ ...place, author: author.id, text: draft.text });
        await comment.$save();
        this.feed.onSubmitComment(comment.feed_post, comment, author);
        draft.text = '';
      }
    } catch (failure) {
      this.failures.tell(failure);
    }
    draft.commenting = false;
  }
}
