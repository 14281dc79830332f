import { Component, inject } from '@app/kit';
import '../feed-post/author-thumbnail.component';
import type { FeedPostComponent } from '../feed-post/feed-post.component';
import { FeedPostComment, type CommentRecord, type FeedModuleRecord } from '../feed.models';
import { Likes } from '../likes';
import template from './comment.component.html';
import style from './comments.css';

@Component({
  selector: 'txFeedPostComment',
  inputs: { comment: '<' },
  require: { post: '?^^txFeedPost' },
  template,
  style,
})
export class FeedPostCommentComponent {
  comment!: CommentRecord;
  private readonly post!: FeedPostComponent | null;

  getComment(): CommentRecord {
    return this.comment;
  }

  getFeedModule(): FeedModuleRecord | undefined {
    return this.post?.getFeedModule();
  }

  isPendingModeration(): boolean {
    return this.comment.moderation === 'pending' && !!this.getFeedModule()?.comments_moderated;
  }
}

@Component({
  selector: 'txFeedPostCommentLike',
  require: { txApp: '^^txApp', post: '^^txFeedPost', comment: '^^txFeedPostComment' },
  template: `
    <button
      type="button"
      class="tx-button is-quiet"
      aria-pressed="{{ !!$ctrl.isLiked() }}"
      ng-class="{ 'is-off': !$ctrl.isLiked() }"
      ng-if="$ctrl.isReady()"
      if-authed
      ng-click="$ctrl.toggle()"
    >
      <tx-icon name="thumb_up"></tx-icon>
      <span class="tx-visually-hidden" translate="FEED_POST_LIKE_BUTTON"></span>
      <span ng-if="$ctrl.getLikesCount() > 0">{{ $ctrl.getLikesCount() }}</span>
    </button>
    <span class="likes" if-not-authed ng-if="$ctrl.getLikesCount() > 0">
      <tx-icon name="thumb_up"></tx-icon>
      {{ $ctrl.getLikesCount() }}
    </span>
  `,
})
export class FeedPostCommentLikeComponent {
  private readonly txApp!: { getUrlName(): string };
  private readonly post!: FeedPostComponent;
  private readonly comment!: FeedPostCommentComponent;
  private readonly Comment = inject(FeedPostComment);
  private readonly feed = inject('activityFeedService');
  private readonly likes = new Likes();

  isReady(): boolean {
    return !!this.getComment();
  }

  getComment(): CommentRecord {
    return this.comment.getComment();
  }

  isLiked(): boolean | undefined {
    return this.likes.isMine(this.getComment().likes);
  }

  getLikesCount(): number {
    return this.getComment().likes.length;
  }

  toggle(): Promise<void> {
    const { id } = this.getComment();
    const postId = this.post.getId();
    return this.likes.toggle(
      () => this.getComment().likes,
      (verb) => this.Comment[verb](this.txApp.getUrlName(), id),
      (next) => {
        const comment = this.feed.find(postId)?.comments.find((other) => other.id === id);
        if (comment) this.feed.onCommentLike(postId, { ...comment, likes: next(comment.likes) });
      },
    );
  }
}
