import { Component } from '@app/kit';
import type { PostRecord } from '../feed.models';
import type { FeedPostComponent } from './feed-post.component';
import template from './feed-post-bar.component.html';
import style from './feed-post-bar.component.css';

/** How many like a post, and what those who are signed in can do with it. */
@Component({
  selector: 'txFeedPostBar',
  inputs: { canComment: '<?', canLike: '<?', onToggleComment: '&' },
  require: { post: '^^txFeedPost' },
  template,
  style,
})
export class FeedPostBarComponent {
  canComment?: boolean;
  canLike?: boolean;
  onToggleComment!: () => void;
  private readonly post!: FeedPostComponent;

  getPost(): PostRecord {
    return this.post.getPost();
  }

  getLikesCount(): number {
    return this.getPost().likes.length;
  }

  isLikeable(): boolean {
    return this.canLike !== false;
  }

  isCommentable(): boolean {
    return this.canComment !== false;
  }

  onClickLike(): void {
    void this.post.toggleLike();
  }
}
