import { filter, Subject } from 'rxjs';
import { Component, inject, intoPage, lifetime, outsidePage } from '@app/kit';
import { moduleRecords, type RecordState } from '@app/data/loading/records';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import '@app/shared/records/records-notice.component';
import { catchFocus } from '@app/shared/navigation/lost-focus';
import { isNearEnd } from '@app/shared/scrolling/scroll-bottom.directive';
import type { AppComponent } from '@app/shell/app/app.component';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import '../activity-feed.service';
import type { Pages } from '../activity-feed.service';
import { FeedModerationService } from '../feed-moderation.service';
import { FeedModule, type CommentRecord, type PostRecord } from '../feed.models';
import '../post-submit/feed-post-submit.component';
import './feed-container.component';
import './feed-view.component';
import './new-posts.component';
import { ReadingPlace } from './reading-place';
import { isNearStart } from './scroll-top.directive';
import style from './feed-module.component.css';
import template from './feed-module.component.html';

/** Where the attendee was when they left the screen. */
interface Left {
  page: number;
  /** The element of the post that they were reading. */
  post: string;
  top: number;
}

/** With a page's number behind it, this names the page's element. */
const PAGE = 'postPage-';
/** While a reader was away, new posts may have moved their place down by so many pages. */
const MOST_PAGES_BACK = 3;

/** A wall on which attendees post. It loads earlier and later posts as they scroll. */
@Component({
  selector: 'txFeedModule',
  require: { txApp: '^^txApp', txModule: '^^txModule' },
  template,
  style,
})
export class FeedModuleComponent {
  txApp!: Pick<AppComponent, 'getUrlName'>;
  txModule!: Pick<ModuleComponent, 'getModule'>;
  pages: Pages<PostRecord> = new Map();
  morePosts = true;
  showTopSpinner = false;
  newPosts = 0;
  isRefreshing = false;
  primaryColor?: string;

  readonly records = moduleRecords(FeedModule);
  private readonly area = inject('$element')[0]!.firstElementChild!;
  private readonly failures = inject('$txFailures');
  private readonly feed = inject('activityFeedService');
  private readonly life = lifetime();
  private readonly moderation = inject(FeedModerationService);
  private readonly reading = new ReadingPlace(this.area);
  private readonly theme = inject('$txTheme');
  private readonly token = inject('$txAuthToken');
  private readonly unsubscribe$ = new Subject<void>();
  private readonly place: { left?: Left } = inject('$txNavigation').getData() ?? {};
  private wayBack = this.place.left;
  private isOver = false;

  constructor() {
    const settle = intoPage(() => this.settle());
    inject('$scope').$watchGroup(
      [
        () => this.pages,
        () => this.feed.failedPage,
        () => this.getFeedModule(),
        () => this.token.getPerson(),
      ],
      // By then the digest has drawn what is new, and nothing is painted yet.
      () => outsidePage(() => queueMicrotask(settle)),
    );
  }

  $onInit(): void {
    const { feed, life, unsubscribe$ } = this;
    const app = this.txApp.getUrlName();
    feed.initialiseModule(app, this.txModule.getModule().id, unsubscribe$, this.wayBack?.page);
    life.follow(feed.getMorePosts(unsubscribe$), (more) => (this.morePosts = more));
    life.follow(feed.getNewPosts(unsubscribe$), (count) => (this.newPosts = count));
    life.follow(feed.getPagesAndPosts(unsubscribe$), (pages) => this.show(pages));
    const missed$ = messagesMissed$.pipe(filter((channel) => channel === app));
    life.follow(missed$, () => feed.catchUp(unsubscribe$));
    this.primaryColor = this.theme.getColor('primary').value;
  }

  $onDestroy(): void {
    this.isOver = true;
    this.place.left = this.getPlace();
    this.unsubscribe$.next();
    this.unsubscribe$.complete();
  }

  getFeedModule() {
    return this.records.record;
  }

  filterPosts(posts: readonly PostRecord[]): PostRecord[] {
    return posts.filter((post) => this.moderation.isPostVisible(post));
  }

  getComments(post: PostRecord): CommentRecord[] {
    return post.comments.filter((comment) => this.moderation.isCommentVisible(comment, post));
  }

  loadMorePosts(): void {
    this.feed.loadMorePosts(this.unsubscribe$, this.isInSight);
  }

  loadPreviousPosts(): void {
    // What is read meanwhile stays in its place: see `settle()`.
    this.feed.loadPreviousPosts(this.unsubscribe$, this.isInSight);
  }

  onScrollTop(): void {
    if (!this.wayBack) this.loadPreviousPosts();
  }

  async viewNewPosts(): Promise<void> {
    if (this.isRefreshing) return;
    this.isRefreshing = true;
    try {
      await this.feed.refreshPosts(this.unsubscribe$);
      this.goToTop();
    } catch (failure) {
      if (!this.isOver) this.failures.tell(failure);
    }
    this.isRefreshing = false;
  }

  /** Nothing while the reader is further down. Who sends a post and leaves is still to find it. */
  getNewest(): readonly PostRecord[] | undefined {
    const { posts$, visiblePages } = this.feed;
    return visiblePages.includes(0) ? posts$.value : undefined;
  }

  /** Fails when they do not come, and for who has read on so far that they would lose their place. */
  readNewest(): Promise<void> {
    const isNear = () => this.isOver || this.isAtTop() || this.isInSight(0);
    return this.feed.refreshPosts(this.unsubscribe$, isNear);
  }

  /** The attendee's own, which is at the top. Who reads on below meanwhile stays there. */
  async onNewPost(post: Pick<PostRecord, 'id' | 'text'>): Promise<void> {
    // Whoever has left and come back has another screen.
    if (this.isOver) return this.feed.ownPosts$.next(post);
    if (!this.isAtTop()) this.feed.offerPost(post.id);
    else if (await this.feed.onNewPost(post, this.unsubscribe$, this.isAtTop)) this.goToTop();
  }

  /** How the list goes on below its last post. */
  get state(): RecordState {
    if (!this.getFeedModule()) return this.records.state;
    if (this.feed.failedPage !== undefined && !this.hasLostTop()) return 'failed';
    return this.morePosts ? 'loading' : 'shown';
  }

  again(): void {
    this.records.again();
    this.feed.again();
  }

  hasLostTop(): boolean {
    return this.feed.failedPage! < this.feed.visiblePages[0]!;
  }

  private goToTop(): void {
    this.wayBack = undefined;
    this.reading.goToTop();
    // The button that was pressed is gone or switched off.
    this.life.afterPicture(() => catchFocus(this.area.querySelector('tx-feed-post article')));
  }

  private show(pages: Pages<PostRecord>): void {
    this.reading.note();
    const [first = this.wayBack?.page ?? 0] = this.feed.visiblePages;
    this.showTopSpinner = first > 0;
    this.pages = pages;
  }

  private settle(): void {
    this.reading.keep();
    if (!this.getFeedModule() || this.pages.size === 0) return;
    if (this.wayBack) this.goBack(this.wayBack);
    // Where most posts are hidden there may be nothing to scroll.
    if (this.morePosts && (this.wayBack || isNearEnd(this.area))) this.loadMorePosts();
    else if (isNearStart(this.area)) this.loadPreviousPosts();
  }

  private goBack({ post: id, top }: Left): void {
    const post = document.getElementById(id);
    const isThere = !!post && this.reading.moveTo({ post, top });
    if (isThere || !this.morePosts || this.pages.size === MOST_PAGES_BACK) this.wayBack = undefined;
  }

  /** Nothing at the top: there, who comes back wants to see what is new. */
  private getPlace(): Left | undefined {
    const { post, top } = (this.area.scrollTop > 0 && this.reading.find()) || {};
    const page = post?.closest('.page');
    return page
      ? { page: parseInt(page.id.slice(PAGE.length), 10), post: post!.id, top: top! }
      : undefined;
  }

  private readonly isAtTop = (): boolean =>
    this.reading.isInSight(this.area.querySelector('tx-feed-post-submit'));

  private readonly isInSight = (page: number): boolean =>
    this.reading.isInSight(this.getPage(page));

  private getPage(page: number): Element | null {
    return document.getElementById(PAGE + page);
  }
}
