import { inject, Injectable } from '@app/kit';
import type { PersonRecord } from '@app/data/people/people.models';
import {
  FeedModule,
  type CommentRecord,
  type FeedModuleRecord,
  type PostRecord,
} from './feed.models';

type Written = Pick<CommentRecord, 'author' | 'moderation'>;
type WrittenPost = Pick<PostRecord, 'author' | 'moderation' | 'module' | 'is_visible'>;

/** Who may see what: a text that waits for an organiser is its author's only, a hidden post is nobody's. */
@Injectable()
export class FeedModerationService {
  private readonly settings = inject(FeedModule).cache;
  private readonly token = inject('$txAuthToken');

  getFeedModule(id: number): FeedModuleRecord | undefined {
    return this.settings.single(id);
  }

  /** Until the settings of its module are known, a post may have to wait. */
  isPostVisible(post: WrittenPost): boolean {
    const settings = this.getFeedModule(post.module);
    return !!settings && post.is_visible && this.isReleased(post, settings.moderated);
  }

  isCommentVisible(comment: Written, { module }: Pick<PostRecord, 'module'>): boolean {
    const settings = this.getFeedModule(module);
    return !!settings && this.isReleased(comment, settings.comments_moderated);
  }

  /** For whoever does not ask for the settings: without them, what an organiser has accepted. */
  isPostPublic(post: WrittenPost): boolean {
    if (this.getFeedModule(post.module)) return this.isPostVisible(post);
    return post.is_visible && post.moderation === 'accepted';
  }

  isMine({ author }: Pick<Written, 'author'>): boolean {
    const me = this.token.getPerson()?.id;
    return me !== undefined && me === idOf(author);
  }

  private isReleased(text: Written, isModerated: boolean): boolean {
    return !isModerated || text.moderation !== 'pending' || this.isMine(text);
  }
}

function idOf(author: PersonRecord | number): number {
  return typeof author === 'object' ? author.id : author;
}
