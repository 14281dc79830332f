import { Component, inject } from '@app/kit';
import type { FeedPostComponent } from '../feed-post/feed-post.component';
import type { CommentRecord, PostRecord } from '../feed.models';

const ALL = 999;

/** Shows the first of the comments that stand inside it, and more when asked. */
@Component({
  selector: 'txFeedPostCommentContainer',
  inputs: { min: '<?', max: '<?' },
  require: { post: '?^^txFeedPost' },
  transclude: true,
  template: `
    <div ng-transclude></div>
    <footer ng-if="$ctrl.canExpand()">
      <button
        type="button"
        class="tx-button is-quiet"
        ng-click="$ctrl.toggle()"
        translate="{{
          $ctrl.isUnlocked() ? 'FEED_POST_SHOW_LESS_COMMENTS' : 'FEED_POST_SHOW_MORE_COMMENTS'
        }}"
      ></button>
      <button
        type="button"
        class="tx-button is-quiet"
        ng-if="$ctrl.canViewAll()"
        ng-click="$ctrl.openDialog()"
        translate="FEED_POST_VIEW_ALL_X_COMMENTS"
        translate-values="{ comments: $ctrl.getNumComments() }"
      ></button>
    </footer>
  `,
})
export class FeedPostCommentContainerComponent {
  min?: number;
  max?: number;
  private readonly post!: FeedPostComponent | null;
  private readonly $state = inject('$state');
  private readonly routes = inject('FeedRoutes');
  private readonly children = inject('$element')[0]!.getElementsByTagName('tx-feed-post-comment');
  /** The posts below which more comments show. On the way back they are as long again as they were. */
  private readonly place: { unlocked?: Set<number | undefined> } =
    inject('$txNavigation').getData() ?? {};
  private readonly unlocked = (this.place.unlocked ??= new Set());

  $doCheck(): void {
    this.refreshElements();
  }

  getChildren(): HTMLElement[] {
    return Array.from(this.children) as HTMLElement[];
  }

  getPost(): PostRecord | undefined {
    return this.post?.getPost();
  }

  getComments(): readonly CommentRecord[] {
    return this.getPost()?.comments ?? [];
  }

  getNumComments(): number {
    return this.getComments().length;
  }

  isCommentsLimited(): boolean {
    return this.min !== undefined && this.max !== undefined;
  }

  getLimit(): number {
    if (!this.isCommentsLimited()) return ALL;
    return this.isUnlocked() ? this.max! : this.min!;
  }

  isUnlocked(): boolean {
    return this.unlocked.has(this.getPost()?.id);
  }

  canExpand(): boolean {
    return this.isCommentsLimited() && this.children.length > this.min!;
  }

  canViewAll(): boolean {
    return this.isUnlocked() && this.getNumComments() > this.max!;
  }

  toggle(): void {
    const id = this.getPost()?.id;
    if (!this.unlocked.delete(id)) this.unlocked.add(id);
    this.refreshElements();
  }

  /** The page of this post shows them all. */
  openDialog(): void {
    void this.$state.go(this.routes.FEED_POST, { postId: this.getPost()!.id });
  }

  refreshElements(): void {
    const limit = this.getLimit();
    this.getChildren().forEach((comment, place) => (comment.hidden = place >= limit));
  }
}
