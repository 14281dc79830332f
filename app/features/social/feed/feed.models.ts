import type { IHttpPromise } from 'angular';
import { inject } from '@app/kit';
import { dates, type WithDates } from '@app/data/models/dates';
import { model, type ActionCall, type Entity, type Pending } from '@app/data/models/model';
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

export interface FeedModuleRecord {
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

interface LikeCalls {
  like(app: string, id: number): IHttpPromise<unknown>;
  unlike(app: string, id: number): IHttpPromise<unknown>;
}

/** In the signed-in attendee's name. */
function likes(path: string): LikeCalls {
  const $http = inject('$http');
  const api = inject('TarvixApi');
  const send = (verb: string) => (app: string, id: number) =>
    $http.post(api.url(`${path}${verb}/`, { app, id }), undefined);
  return { like: send('like'), unlike: send('unlike') };
}

const moderated = {
  isApproved(this: { moderation?: Moderation }): boolean {
    return this.moderation === 'accepted';
  },
};

type DatedPost = WithDates<PostRecord, 'created'>;

interface PostMethods {
  isApproved(): boolean;
  isVisible(): boolean;
  getText(): string;
}

export type Post = Entity<DatedPost, PostMethods>;

/** What an organiser does with a post. */
type Moderate = (app: string, id: number) => Pending<Post>;

interface PostCalls extends LikeCalls {
  queryByModule: ActionCall<Post[]>;
  bulkUpdate: ActionCall<Post[]>;
  approve: Moderate;
  unapprove: Moderate;
  archive: Moderate;
  unarchive: Moderate;
}

const POST = 'apps/:app/feedposts/:id/';

export const FeedPost = model<DatedPost, PostMethods, PostCalls>('FeedPost', {
  path: POST,
  cache: 'feedpost',
  parse: dates('created'),
  actions: {
    queryByModule: { method: 'GET', path: 'apps/:app/modules/:module/feed/posts/', isList: true },
    bulkUpdate: { method: 'PATCH', isList: true },
  },
  methods: () => ({
    ...moderated,
    getText() {
      return this.text;
    },
    isVisible() {
      return this.is_visible === true;
    },
    // The server wants to see the module in the address, too.
    $save(params?: object) {
      return this[this.id ? '$update' : '$create']({ module: this.module, ...params });
    },
  }),
  statics: (posts) => {
    const change =
      (fields: Partial<PostRecord>): Moderate =>
      (app, id) =>
        posts.update({ app, id }, fields);
    return {
      ...likes(POST),
      approve: change({ moderation: 'accepted' }),
      unapprove: change({ moderation: 'pending' }),
      archive: change({ is_visible: false }),
      unarchive: change({ is_visible: true }),
    };
  },
});

const COMMENT = 'apps/:app/feedpostcomments/:id/';

export const FeedPostComment = model<CommentRecord, typeof moderated, LikeCalls>(
  'FeedPostComment',
  {
    path: COMMENT,
    cache: 'feedpostcomment',
    methods: () => moderated,
    statics: () => likes(COMMENT),
  },
);

export const FeedPostLike = model<NumberedRecord>('FeedPostLike', {
  path: 'apps/:app/feedpostlikes/:id/',
  cache: 'feedpostlike',
});

export const FeedPostCommentLike = model<NumberedRecord, typeof moderated>('FeedPostCommentLike', {
  path: 'apps/:app/feedpostcommentlikes/:id/',
  cache: 'feedpostcommentlike',
  methods: () => moderated,
});

export const FeedPostFavorite = model<NumberedRecord>('FeedPostFavorite', {
  path: 'apps/:app/feedpostfavorites/:id/',
  cache: 'feed-post-favorites',
  messages: false,
});
