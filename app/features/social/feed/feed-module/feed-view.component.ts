import { Component, inject } from '@app/kit';
import '@app/shared/records/module-failed.component';
import type { Pages } from '../activity-feed.service';
import '../comments/comment-container.component';
import '../comments/comment-submit.component';
import '../comments/comment.component';
import '../feed-post/feed-post-bar.component';
import '../feed-post/feed-post.component';
import type { CommentRecord, PostRecord } from '../feed.models';
import type { FeedModuleComponent } from './feed-module.component';
import template from './feed-view.component.html';

/** The posts, page by page, each with its latest comments. */
@Component({
  selector: 'txFeedView',
  inputs: { pages: '<', showTopSpinner: '<' },
  require: { feed: '^^txFeedModule' },
  template,
})
export class FeedViewComponent {
  pages!: Pages<PostRecord>;
  showTopSpinner!: boolean;
  pageNumbers: number[] = [];
  /** The posts under which the attendee is about to write a comment. */
  commentsOpen: number[] = [];
  private readonly feed!: FeedModuleComponent;
  private readonly host = inject('$element')[0]!;

  $onChanges(): void {
    this.pageNumbers = [...this.pages.keys()].sort((a, b) => a - b);
  }

  getPosts(page: number): PostRecord[] {
    return this.feed.filterPosts(this.pages.get(page) ?? []);
  }

  getComments(post: PostRecord): CommentRecord[] {
    return this.feed.getComments(post);
  }

  onToggleComments({ id }: PostRecord): void {
    this.commentsOpen = this.isCommentsToggled(id)
      ? this.commentsOpen.filter((other) => other !== id)
      : [...this.commentsOpen, id];
    // It may lie below the screen. Phones open their keyboard within the tap only.
    queueMicrotask(() => this.host.querySelector<HTMLElement>(`#feedPost-${id} textarea`)?.focus());
  }

  isCommentsToggled(id: number): boolean {
    return this.commentsOpen.includes(id);
  }
}
