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
      aria-label="{{ 'FEED_POST_LIKE_BUTTON' | translate }}: {{ $ctrl.getComment().text }}"
      aria-pressed="{{ !!$ctrl.isLiked() }}"
      ng-class="{ 'is-off': !$ctrl.isLiked() }"
      ng-if="$ctrl.isReady()"
      if-authed
      ng-click="$ctrl.toggle()"
    >
      <tx-icon name="thumb_up"></tx-icon>
    </button>
    <span class="likes" ng-if="$ctrl.getLikesCount() > 0">
      <tx-icon name="thumb_up" if-not-authed></tx-icon>
      {{ $ctrl.getLikesCount() }}
      <span
        class="tx-visually-hidden"
        translate="{{ $ctrl.getLikesCount() === 1 ? 'FEED_POST_LIKE' : 'FEED_POST_LIKE_PLURAL' }}"
      ></span>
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
    const app = this.txApp.getUrlName();
    const postId = this.post.getId();
    const find = () => this.feed.find(postId)?.comments.find((other) => other.id === id);
    return this.likes.toggle({
      getLikes: () => find()?.likes ?? [],
      send: (verb) => this.Comment[verb](app, id),
      change: (next) => {
        const comment = find();
        if (comment) this.feed.onCommentLike(postId, { ...comment, likes: next(comment.likes) });
      },
      ask: () => this.feed.readPost(app, postId),
    });
  }
}
