import { inject } from '@app/kit';
import { fullName } from '@app/data/people/people.models';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { FeedModerationService } from './feed-moderation.service';
import type { Post } from './feed.models';
import { FeedPostSearchKeys, FeedPostService } from './feed.service';

searchIn<Post>('feed', () => {
  const moderation = inject(FeedModerationService);
  const posts = inject(FeedPostService);
  return {
    keys: FeedPostSearchKeys,
    items: (module) =>
      posts.getFeedPostsForModule(module).filter((post) => moderation.isPostPublic(post)),
    title: ({ text }) => text,
    detail({ author, author_inlined: inlined }) {
      const person = typeof author === 'object' ? author : inlined;
      return fullName(person?.first_name, person?.last_name);
    },
    open: RecordScreens.feedPost,
  };
});
