import { inject, Injectable } from '@angular/core';
import { withTimeout } from 'es-toolkit';
import {
  BehaviorSubject,
  catchError,
  combineLatest,
  EMPTY,
  firstValueFrom,
  from,
  map,
  type Observable,
  Subject,
  take,
  takeUntil,
  tap,
} from 'rxjs';
import { LastingRequest } from '@app/data/loading/lasting-request';
import { LONGEST_WRITE } from '@app/data/requests/hanging.interceptor';
import { listOf } from '@app/data/requests/list-of';
import type { PersonRecord } from '@app/data/people/people.models';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import type { EventRecord } from '@app/data/record';
import { PolyfillService, publish } from '@app/kit';
import { ActivityFeedApiService, type PostsPage } from './activity-feed-api.service';
import { FeedModerationService } from './feed-moderation.service';
import type { CommentRecord, PostRecord } from './feed.models';

declare module '@app/kit' {
  interface Services {
    activityFeedService: ActivityFeedService;
  }
}

/** Emits once, when the screen that asks is left: all that was started for it ends. */
type Until = Observable<unknown>;

/** What each page holds, by its number. One that was dropped stays, empty. */
export type Pages<T> = ReadonlyMap<number, readonly T[]>;

type IsInSight = (page: number) => boolean;

const PAGES_KEPT = 2;

/**
 * The posts of the feed on show. They come in pages; only those near the reader are kept. Realtime messages change
 * the posts that are here, and count the new ones, which a refresh brings.
 */
@Injectable({ providedIn: 'root' })
export class ActivityFeedService {
  readonly pageSize = 10;
  limit = this.pageSize;
  appUrl = '';
  moduleId?: number;
  /** The numbers of the pages that are here, ascending. */
  visiblePages: readonly number[] = [];

  readonly loading$ = new BehaviorSubject(false);
  readonly morePosts$ = new BehaviorSubject(true);
  readonly pages$ = new BehaviorSubject<Pages<number>>(new Map());
  readonly posts$ = new BehaviorSubject<readonly PostRecord[]>([]);
  readonly newAblyPosts$ = new BehaviorSubject<readonly number[]>([]);
  /** The attendee's own posts, as messages and late answers tell of them: no news, unless the screen has not heard. */
  readonly ownPosts$ = new Subject<Pick<PostRecord, 'id' | 'text'>>();

  private readonly api = inject(ActivityFeedApiService);
  private readonly messages = inject(AblyMessagingService);
  private readonly older = inject(PolyfillService);

  /** For the page that somebody waits for: the first one, or the next at either end. */
  private request?: LastingRequest;
  private awaitedPage = 0;
  /** For what was missed. */
  private news?: LastingRequest;
  private refreshes = 0;
  /** The refresh that has brought the list on show. */
  private latestRefresh = 0;
  /** Posts of others since then, also those that wait for an organiser: they have moved the server's pages down. */
  private readonly created = new Set<number>();
  /** On which page each post was listed, also on those that were dropped. */
  private readonly pageOf = new Map<number, number>();
  /** The pages of posts that were deleted since then: the pages behind them have moved up. */
  private deletedFrom: number[] = [];
  /** When the newest post was written that the server has listed; nothing while the reader began further down. */
  private newest?: string;

  /** `page` is the one at which the reader begins: who comes back finds the posts that they were reading. */
  initialiseModule(appUrl: string, moduleId: number, until: Until, page = 0): void {
    this.limit = this.pageSize;
    this.appUrl = appUrl;
    this.moduleId = moduleId;
    this.forgetList(this.getKnown());
    this.endRequest();
    this.fetchPosts(page, until);
    this.realTimePostUpdates(until).subscribe();
    this.realTimeCommentUpdates(until).subscribe();
  }

  /** Reads a single post, which stays among the others until its screen is left. */
  initialisePost(appUrl: string, postId: number, until: Until): Promise<PostRecord> {
    this.appUrl = appUrl;
    until.pipe(take(1)).subscribe(() => this.removePost(postId));
    const post$ = this.api.getPost(appUrl, postId).pipe(
      takeUntil(until),
      tap((post) => {
        // A network's own page may answer in the server's place.
        if (post?.id !== postId) throw new Error('The answer is not the post.');
        if (this.find(postId)) this.updatePost(post);
        else this.posts$.next([...this.posts$.value, post]);
      }),
    );
    return firstValueFrom(post$);
  }

  /** What the server has of a post that is here. */
  async readPost(appUrl: string, postId: number): Promise<void> {
    this.updatePost(await firstValueFrom(this.api.getPost(appUrl, postId)));
  }

  /** The page that does not come. It is asked for again by itself, and at once by `again()`. */
  get failedPage(): number | undefined {
    return this.request?.state === 'failed' ? this.awaitedPage : undefined;
  }

  again(): void {
    void this.request?.send();
  }

  /** What is here stays until the new list is. Fails when that does not come in time, or is not wanted any more. */
  async refreshPosts(until: Until, isWanted = () => true): Promise<void> {
    const turn = ++this.refreshes;
    const known = this.getKnown();
    const before = this.posts$.value;
    const answer = await withTimeout(() => this.readPage(0, until), LONGEST_WRITE);
    if (!isWanted()) throw new Error('The reader has gone on.');
    // The list of a later one is here already.
    if (turn < this.latestRefresh) return;
    this.latestRefresh = turn;
    const results = answer.results.map((post) => this.newer(post, before));
    this.showList(0, { ...answer, results }, known);
  }

  /** Pages that are in sight are kept, however many: where most posts are hidden, it takes several to fill a screen. */
  loadMorePosts(until: Until, isInSight?: IsInSight): void {
    const next = (this.visiblePages.at(-1) ?? -1) + 1;
    if (this.morePosts$.value) this.fetchPosts(next, until, isInSight);
  }

  /** For who has scrolled back up to where earlier pages were dropped. */
  loadPreviousPosts(until: Until, isInSight?: IsInSight): Observable<unknown> {
    const [first = 0] = this.visiblePages;
    return first > 0 ? this.fetchPosts(first - 1, until, isInSight) : EMPTY;
  }

  /** Asks until the page comes, or another one is wanted. The stream gives nothing when its one request is lost. */
  fetchPosts(page: number, until: Until, isInSight?: IsInSight): Observable<unknown> {
    // On its way, or asked for again by itself.
    if (this.request && (this.failedPage ?? page) === page) return EMPTY;
    this.endRequest();
    const isFirst = this.visiblePages.length === 0;
    const request = this.askUntil(until, async () => {
      const known = this.getKnown();
      const moved = this.created.size - this.deletedFrom.filter((other) => other < page).length;
      const answer = await this.readPage(page, until, isFirst ? 0 : moved);
      // Where it was asked for several times, the first answer counts.
      if (request !== this.request) return;
      if (isFirst) this.showList(page, answer, known);
      else this.addPage(page, answer, isInSight);
    });
    this.request = request;
    this.awaitedPage = page;
    this.loading$.next(true);
    return from(request.send()).pipe(catchError(() => EMPTY));
  }

  cleanupPage(page: number): void {
    console.log(`cleaning up page${page}`);
    const listed = this.pages$.value.get(page) ?? [];
    this.visiblePages = this.visiblePages.filter((other) => other !== page);
    this.pages$.next(new Map(this.pages$.value).set(page, []));
    this.posts$.next(this.posts$.value.filter(({ id }) => !listed.includes(id)));
  }

  /** After messages were missed: which posts are new, and what has become of the newest that are here. */
  catchUp(until: Until): void {
    this.news?.end();
    this.news = this.askUntil(until, async () => {
      const before = this.posts$.value;
      const { results } = await this.readPage(0, until);
      for (const post of results) {
        if (this.find(post.id)) this.updatePost(this.newer(post, before));
        else if (post.created > this.newest!) this.onPostCreated(post);
      }
    });
    void this.news.send();
  }

  /** The attendee's own. Tells whether it is here: where the list cannot be read just now, the button offers it. */
  async onNewPost(
    { id }: Pick<PostRecord, 'id'>,
    until: Until,
    isWanted?: () => boolean,
  ): Promise<boolean> {
    const { moduleId } = this;
    if (!this.find(id)) await this.refreshPosts(until, isWanted).catch(() => undefined);
    // Another feed may be open by now.
    if (moduleId === this.moduleId) this.offerPost(id);
    return !!this.find(id);
  }

  /** For the button that counts what is new. */
  offerPost(id: number): void {
    if (this.find(id)) return;
    this.created.add(id);
    this.announce(id, true);
  }

  onPostLike(post: PostRecord): void {
    this.updatePost(post);
  }

  onPostDelete(id: number): void {
    const page = this.pageOf.get(id);
    if (page !== undefined) this.deletedFrom.push(page);
    this.pageOf.delete(id);
    if (this.find(id)) this.removePost(id);
  }

  onSubmitComment(postId: number, comment: CommentRecord, author: PersonRecord): void {
    const post = this.find(postId);
    if (!post || post.comments.some(({ id }) => id === comment.id)) return;
    this.updatePost({ ...post, comments: [...post.comments, { ...comment, author }] });
  }

  onCommentLike(postId: number, comment: CommentRecord): void {
    this.updateComment(postId, comment);
  }

  updatePost(post: PostRecord): void {
    if (!this.find(post.id)) return;
    this.posts$.next(this.posts$.value.map((other) => (other.id === post.id ? post : other)));
  }

  updateComment(postId: number, comment: CommentRecord): void {
    const post = this.find(postId);
    if (!post?.comments.some(({ id }) => id === comment.id)) return;
    const comments = post.comments.map((other) => (other.id === comment.id ? comment : other));
    this.updatePost({ ...post, comments });
  }

  realTimePostUpdates(until: Until, app = this.appUrl): Observable<unknown> {
    return this.getChanges<PostRecord>(app, 'feedpost', until).pipe(
      tap(({ action, record: post }) => {
        if (action === 'create' && post.module === this.moduleId) this.onPostCreated(post);
        else if (action === 'update') this.onPostChanged(post);
        else if (action === 'delete') {
          this.created.delete(post.id);
          this.announce(post.id, false);
          this.onPostDelete(post.id);
        }
      }),
    );
  }

  realTimeCommentUpdates(until: Until, app = this.appUrl): Observable<unknown> {
    return this.getChanges<CommentRecord>(app, 'feedpostcomment', until).pipe(
      tap(({ action, record: comment }) => {
        // What was deleted may come without its post.
        const post =
          this.find(comment.feed_post) ??
          this.posts$.value.find(({ comments }) => comments.some(({ id }) => id === comment.id));
        if (!post) return;
        const listed = post.comments.find(({ id }) => id === comment.id);
        if (action === 'delete') {
          this.updatePost({ ...post, comments: post.comments.filter((other) => other !== listed) });
        } else if (listed) {
          const { likes, moderation } = comment;
          this.updateComment(post.id, { ...listed, likes, moderation });
        } else this.onSubmitComment(post.id, comment, comment.author_inline!);
      }),
    );
  }

  getPosts(until: Until): Observable<readonly PostRecord[]> {
    return this.posts$.pipe(takeUntil(until));
  }

  getPages(until: Until): Observable<Pages<number>> {
    return this.pages$.pipe(takeUntil(until));
  }

  getPagesAndPosts(until: Until): Observable<Pages<PostRecord>> {
    return combineLatest([this.posts$, this.pages$]).pipe(
      map(([posts, pages]) => {
        const postsOf = (ids: readonly number[]) => posts.filter(({ id }) => ids.includes(id));
        return new Map([...pages].map(([page, ids]) => [page, postsOf(ids)]));
      }),
      takeUntil(until),
    );
  }

  getNewPosts(until: Until): Observable<number> {
    return this.newAblyPosts$.pipe(
      map(({ length }) => length),
      takeUntil(until),
    );
  }

  getLoading(until: Until): Observable<boolean> {
    return this.loading$.pipe(takeUntil(until));
  }

  getMorePosts(until: Until): Observable<boolean> {
    return this.morePosts$.pipe(takeUntil(until));
  }

  getPost(id: number, until: Until): Observable<PostRecord | undefined> {
    return this.posts$.pipe(
      map(() => this.find(id)),
      takeUntil(until),
    );
  }

  /** The post as it stands now. */
  find(id: number): PostRecord | undefined {
    return this.posts$.value.find((post) => post.id === id);
  }

  private askUntil(until: Until, ask: () => Promise<void>): LastingRequest {
    const request = new LastingRequest(ask);
    until.subscribe(() => request.end());
    return request;
  }

  private readPage(page: number, until: Until, moved = 0): Promise<PostsPage> {
    console.log(`fetching posts for page ${page}`);
    const answer$ = this.api.getPosts(this.appUrl, this.moduleId!, page, this.limit, moved).pipe(
      tap(({ results }) => listOf(results)),
      takeUntil(until),
    );
    return firstValueFrom(answer$);
  }

  /** What has changed here since a request was sent is newer than its answer. */
  private newer(post: PostRecord, before: readonly PostRecord[]): PostRecord {
    const listed = this.find(post.id);
    return listed && !before.includes(listed) ? listed : post;
  }

  private endRequest(): void {
    this.request?.end();
    this.request = undefined;
    this.loading$.next(false);
  }

  /** The posts that the next list will hold. */
  private getKnown(): ReadonlySet<number> {
    return new Set([...this.created, ...this.newAblyPosts$.value]);
  }

  /** What came after the next list was asked for stays new. */
  private forgetList(known: ReadonlySet<number>): void {
    for (const id of known) this.created.delete(id);
    this.pageOf.clear();
    this.deletedFrom = [];
    this.newest = undefined;
    this.visiblePages = [];
    this.pages$.next(new Map());
    this.posts$.next([]);
    this.newAblyPosts$.next(this.newAblyPosts$.value.filter((id) => !known.has(id)));
    this.morePosts$.next(true);
  }

  private showList(page: number, answer: PostsPage, known: ReadonlySet<number>): void {
    // Its message may have come while the list was on its way.
    this.forgetList(new Set([...known, ...answer.results.map(({ id }) => id)]));
    this.addPage(page, answer);
  }

  private addPage(page: number, { next, results }: PostsPage, isInSight?: IsInSight): void {
    this.endRequest();
    if (!next) this.morePosts$.next(false);
    if (page === 0) this.newest = results[0]?.created ?? '';
    const listed = new Set([...this.pages$.value.values()].flat());
    const posts = results.filter(({ id }) => !listed.has(id));
    const ids = posts.map(({ id }) => id);
    for (const id of ids) this.pageOf.set(id, page);
    this.visiblePages = [...this.visiblePages, page].sort((a, b) => a - b);
    this.pages$.next(new Map(this.pages$.value).set(page, ids));
    this.posts$.next([...this.posts$.value, ...posts]);
    this.dropPages(page, isInSight);
  }

  /** Drops the pages at the other end: only now, for had the new page not come, nothing should be missing. */
  private dropPages(added: number, isInSight: IsInSight = () => false): void {
    const end = added === this.visiblePages[0] ? -1 : 0;
    while (this.visiblePages.length > PAGES_KEPT) {
      const page = this.visiblePages.at(end)!;
      if (isInSight(page)) return;
      this.cleanupPage(page);
      if (end === -1) this.morePosts$.next(true);
    }
  }

  private removePost(id: number): void {
    this.posts$.next(this.posts$.value.filter((post) => post.id !== id));
  }

  private onPostCreated(post: PostRecord): void {
    const author = post.author_inlined ?? post.author;
    if (this.moderation.isMine({ author })) return this.ownPosts$.next(post);
    this.created.add(post.id);
    this.announce(post.id, this.moderation.isPostPublic(post));
  }

  private onPostChanged(post: PostRecord): void {
    const listed = this.find(post.id);
    // An organiser may have accepted it, or taken it back.
    const wasHidden = listed && !this.moderation.isPostPublic(listed);
    if (this.created.has(post.id) || wasHidden) {
      this.announce(post.id, this.moderation.isPostPublic(post));
    }
    if (!listed) return;
    // The post's text stays as the reader has it before them, unless they may not see it any more.
    const isVisible = listed.is_visible && post.is_visible !== false;
    const { moderation } = wasHidden ? listed : post;
    this.updatePost({ ...listed, likes: post.likes, is_visible: isVisible, moderation });
  }

  /** The button counts what a refresh brings. */
  private announce(id: number, isShown: boolean): void {
    const others = this.newAblyPosts$.value.filter((other) => other !== id);
    this.newAblyPosts$.next(isShown ? [...others, id] : others);
  }

  private getChanges<R extends EventRecord>(app: string, model: string, until: Until) {
    return this.messages.getRecordStream<R>(app, [model]).pipe(
      takeUntil(until),
      map(({ name, record }) => ({ action: name.split('.')[1], record })),
    );
  }

  private get moderation(): FeedModerationService {
    return this.older.getByClass(FeedModerationService);
  }
}

publish('activityFeedService', ActivityFeedService);
