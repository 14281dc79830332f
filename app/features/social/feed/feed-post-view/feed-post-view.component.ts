import { noop, Subject } from 'rxjs';
import { appOnShow } from '@app/data/app/app-on-show';
import { Component, inject, lifetime } from '@app/kit';
import { records } from '@app/data/loading/records';
import '@app/shared/records/records-notice.component';
import '../activity-feed.service';
import '../comments/comment-container.component';
import '../comments/comment-submit.component';
import '../comments/comment.component';
import { FeedModerationService } from '../feed-moderation.service';
import '../feed-post/feed-post-bar.component';
import '../feed-post/feed-post.component';
import { FeedModule, type CommentRecord, type PostRecord } from '../feed.models';
import template from './feed-post-view.component.html';

/** One post with all of its comments. */
@Component({
  selector: 'txFeedPostView',
  inputs: { postId: '<' },
  template,
})
export class FeedPostViewComponent {
  postId!: number;
  private readonly app = appOnShow();
  private readonly feed = inject('activityFeedService');
  private readonly fetchSettings = inject('$txResourceService').curryModuleResourceFetcher(
    inject(FeedModule),
  );
  private readonly life = lifetime();
  private readonly moderation = inject(FeedModerationService);
  private readonly navigation = inject('$txNavigation');
  private readonly unsubscribe$ = new Subject<void>();
  private listed?: PostRecord;

  readonly records = records({
    record: {
      cached: () => this.post,
      // Without the settings of its module nobody can tell whether it may be seen.
      ask: async (app) => {
        const post = await this.feed.initialisePost(app, this.postId, this.unsubscribe$);
        await this.fetchSettings(app, post.module);
      },
    },
  });

  $onInit(): void {
    this.navigation.stamp();
    const { app, feed, life, unsubscribe$ } = this;
    life.follow(feed.getPost(this.postId, unsubscribe$), (post) => this.show(post));
    life.follow(feed.realTimePostUpdates(unsubscribe$, app), noop);
    life.follow(feed.realTimeCommentUpdates(unsubscribe$, app), noop);
  }

  $onDestroy(): void {
    this.unsubscribe$.next();
    this.unsubscribe$.complete();
  }

  get post(): PostRecord | undefined {
    return this.listed && this.moderation.isPostVisible(this.listed) ? this.listed : undefined;
  }

  getComments(): CommentRecord[] {
    const { post } = this;
    return (post?.comments ?? []).filter((one) => this.moderation.isCommentVisible(one, post!));
  }

  private show(post: PostRecord | undefined): void {
    const wasMine = !!this.listed && this.moderation.isMine(this.listed);
    this.listed = post;
    // Who deletes a post does not want to read that it cannot be found.
    if (wasMine && !post) this.navigation.back();
  }
}
