import type { PersonRecord } from '@app/data/people/people.models';
import type { DateTimeText, EventRecord } from '@app/data/record';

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
