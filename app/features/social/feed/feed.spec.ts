import { TestBed } from '@angular/core/testing';
import { NEVER, of, throwError, type Observable } from 'rxjs';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { nextBurst } from '@app/data/realtime/bursts';
import { HttpClient } from '@app/data/requests/http-client';
import { inject } from '@app/kit';
import '@app/shell/errors/failures.service';
import { eventLayer } from '@app/testing/event-layer';
import { comment, feedModule, person, post } from '@demo/records';
import { ActivityFeedService } from './activity-feed.service';
import './comments/comment-container.component';
import './comments/comment-submit.component';
import './comments/comment.component';
import './feed-post/feed-post-bar.component';
import './feed-post/feed-post.component';
import { FeedModerationService } from './feed-moderation.service';
import './feed.routes';
import { FeedModule, type FeedModuleRecord, type PostRecord } from './feed.models';

const ann = person({ id: 5 });
const ben = person({ id: 9 });

/** A post as it stands in the open feed, for Ann. */
function show(
  record: PostRecord,
  content: string,
  answers: Record<string, unknown> = {},
  server$: Observable<PostRecord> = throwError(() => new Error('No network')),
) {
  globalThis.CONFIG = { API_URL: 'https://api.test/' } as typeof CONFIG;
  TestBed.configureTestingModule({
    providers: [
      { provide: HttpClient, useValue: { get: () => server$ } },
      { provide: AblyMessagingService, useValue: { getRecordStream: () => NEVER } },
    ],
  });
  const feed = TestBed.inject(ActivityFeedService);
  feed.posts$.next([record]);
  const toasts: unknown[] = [];
  const go = vi.fn();
  const layer = eventLayer({
    answers,
    fakes: {
      $txDialog: {},
      $txToast: { error: async (text) => void toasts.push(text) },
      activityFeedApiService: {},
      activityFeedService: feed,
    },
    go,
    me: () => ann,
  });
  const { host, scope } = layer.render(
    `<tx-app><tx-feed-post post="feed.find(25)">${content}</tx-feed-post></tx-app>`,
    { feed },
  );
  const button = (name: string) =>
    [...host.querySelectorAll('button')].find(({ textContent }) => textContent?.trim() === name);
  return { ...layer, button, feed, go, host, scope, toasts };
}

describe('who sees a post', () => {
  const waits = { moderation: 'pending' } as const;

  it.each<[string, Partial<PostRecord>, Partial<FeedModuleRecord> | undefined, boolean, boolean?]>([
    ['everybody, once it is accepted', {}, { moderated: true }, true],
    ['its author, while it waits', { ...waits, author: ann }, { moderated: true }, true],
    ['nobody else, while it waits', waits, { moderated: true }, false],
    ['everybody, where none has to wait', waits, { moderated: false }, true],
    ['nobody, when an organiser has hidden it', { is_visible: false }, { moderated: false }, false],
    ['nobody but the search, while the settings are unknown', {}, undefined, false, true],
    ['nobody, while neither is known', waits, undefined, false],
  ])('%s', (_who, given, settings, isVisible, isFound = isVisible) => {
    const { run } = eventLayer({ me: () => ann });
    const rule = run(() => {
      if (settings) inject(FeedModule).cache.push(feedModule(settings));
      return inject(FeedModerationService);
    });
    const record = post({ author: ben, ...given });
    expect([rule.isPostVisible(record), rule.isPostPublic(record)]).toEqual([isVisible, isFound]);
  });
});

describe('a post', () => {
  it('counts a like once, also when the message about it comes before the answer', async () => {
    let answer!: (body: object) => void;
    const like = 'apps/demo/feedposts/25/like/';
    const { button, check, feed, host, sent, settle } = show(
      post({ author: ben, likes: [7] }),
      '<tx-feed-post-bar></tx-feed-post-bar>',
      { [like]: new Promise((resolve) => (answer = resolve)) },
    );
    const likes = () => host.querySelector('.likes')!.textContent!.replace(/\s+/g, ' ').trim();
    expect(likes()).toBe('1 Like');
    button('Like')!.click();
    button('Like')!.click();
    await settle();
    feed.updatePost({ ...feed.find(25)!, likes: [7, 5, 9], text: 'Newer' });
    check();
    answer({});
    await settle();
    expect([sent, likes(), feed.find(25)!.text]).toEqual([[`POST ${like}`], '3 Likes', 'Newer']);
    expect(button('Unlike')).toBeDefined();
  });

  it.each([
    ['a like has come though its answer was lost', [7], [7, 5], 'Unlike', 0],
    ['a like has not come', [7], [7], 'Like', 1],
    ['a like was taken back', [7, 5], [7], 'Like', 0],
  ])('asks the server whether %s', async (_what, before, likes, name, count) => {
    const record = post({ author: ben, likes: before });
    const { button, settle, toasts } = show(
      record,
      '<tx-feed-post-bar></tx-feed-post-bar>',
      {},
      of({ ...record, likes }),
    );
    (button('Like') ?? button('Unlike'))!.click();
    await settle();
    expect([!!button(name), toasts.length]).toEqual([true, count]);
  });

  it('is liked where only a message tells so, a moment after the network was lost', async () => {
    const { button, feed, settle, toasts } = show(
      post({ author: ben, likes: [7] }),
      '<tx-feed-post-bar></tx-feed-post-bar>',
    );
    button('Like')!.click();
    await settle();
    feed.updatePost({ ...feed.find(25)!, likes: [7, 5] });
    await nextBurst();
    await settle();
    expect([!!button('Unlike'), toasts]).toEqual([true, []]);
  });

  it('shows its first comments, then more, and leads to all of them', () => {
    const comments = Array.from({ length: 12 }, (_, id) => comment({ id, author: ben }));
    const { button, check, go, host, scope } = show(
      post({ author: ben, comments }),
      `<tx-feed-post-comment-container ng-if="!isAway" min="3" max="10">
        <tx-feed-post-comment ng-repeat="one in feed.find(25).comments" comment="one"></tx-feed-post-comment>
      </tx-feed-post-comment-container>`,
    );
    const shown = () => host.querySelectorAll('tx-feed-post-comment:not([hidden])').length;
    expect(shown()).toBe(3);
    button('Show more')!.click();
    expect(shown()).toBe(10);
    button('View all 12 comments')!.click();
    expect(go).toHaveBeenCalledWith('app.feedpost', { postId: 25 });
    // On the way back the post is as long as it was.
    for (const isAway of [true, false]) {
      Object.assign(scope, { isAway });
      check();
    }
    expect(shown()).toBe(10);
    button('Show less')!.click();
    expect([shown(), button('View all 12 comments')]).toEqual([3, undefined]);
  });

  it.each([
    ['is taken out of its field once it is stored', comment({ id: 71, author: 5 }), '', 1],
    ['stays there when it was not', 503, 'Hello', 0],
  ])('takes a comment, which %s', async (_what, answer, text, count) => {
    const path = 'apps/demo/feedpostcomments/';
    const { bodyOf, button, feed, host, settle, toasts } = show(
      post({ author: ben }),
      '<tx-feed-post-comment-submit></tx-feed-post-comment-submit>',
      { [path]: answer },
    );
    const field = host.querySelector('textarea')!;
    const type = (typed: string) => {
      field.value = typed;
      field.dispatchEvent(new Event('input'));
      field.dispatchEvent(new Event('change'));
    };
    type('x'.repeat(301));
    expect(button('Submit')!.disabled).toBe(true);
    type('Hello');
    host.querySelector('form')!.dispatchEvent(new Event('submit'));
    await vi.waitFor(() => expect(toasts).toHaveLength(count ? 0 : 1));
    await settle();
    await settle();
    expect(bodyOf(path)).toEqual({
      app: 'demo',
      module: 36,
      feed_post: 25,
      author: 5,
      text: 'Hello',
    });
    expect([field.value, field.readOnly]).toEqual([text, false]);
    expect(feed.find(25)!.comments.map(({ author }) => author)).toEqual(count ? [ann] : []);
  });
});
