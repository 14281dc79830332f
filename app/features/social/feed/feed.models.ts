import { model } from '@app/data/models/model';
import type { PersonRecord } from '@app/data/people/people.models';
import type { DateTimeText, EventRecord, NumberedRecord } from '@app/data/record';

export type Moderation = 'accepted' | 'pending';

export interface PostRecord extends EventRecord {
  id: number;
  module: number;
  /** In realtime messages an id: the person stands in `author_inlined`. */
  author: PersonRecord | number;
  author_inlined?: PersonRecord;
  text: string;
  photo?: string;
  created: DateTimeText;
  /** Person ids. */
  likes: number[];
  comments: CommentRecord[];
  moderation: Moderation;
  is_visible: boolean;
}

export interface CommentRecord extends EventRecord {
  id: number;
  module: number;
  feed_post: number;
  /** In realtime messages an id: the person stands in `author_inline`. */
  author: PersonRecord | number;
  author_inline?: PersonRecord;
  text: string;
  created: DateTimeText;
  /** Person ids. */
  likes: number[];
  moderation: Moderation;
}

export interface FeedModuleRecord extends EventRecord {
  id: number;
  module: number;
  moderated: boolean;
  comments_moderated: boolean;
}

export const FeedModule = model<FeedModuleRecord>('FeedModule', {
  path: 'apps/:app/modules/:module/feed/',
  cache: 'feedmodule',
  id: 'module',
  refuse: { create: 'Explicit FeedModule creation is not allowed!' },
});

export const FeedPostCommentLike = model<NumberedRecord>('FeedPostCommentLike', {
  path: 'apps/:app/feedpostcommentlikes/:id/',
  cache: 'feedpostcommentlike',
});

export const FeedPostComment = model<CommentRecord>('FeedPostComment', {
  path: 'apps/:app/feedpostcomments/:id/',
  cache: 'feedpostcomment',
});

export const FeedPostLike = model<NumberedRecord>('FeedPostLike', {
  path: 'apps/:app/feedpostlikes/:id/',
  cache: 'feedpostlike',
});

export const FeedPost = model<PostRecord>('FeedPost', {
  path: 'apps/:app/feedposts/:id/',
  cache: 'feedpost',
});

export const FeedPostFavorite = model<NumberedRecord>('FeedPostFavorite', {
  path: 'apps/:app/feedpostfavorites/:id/',
  cache: 'feed-post-favorites',
  messages: false,
});
