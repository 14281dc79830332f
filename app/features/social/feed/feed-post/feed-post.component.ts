import { firstValueFrom } from 'rxjs';
import { Component, inject } from '@app/kit';
import { fullName, type PersonRecord } from '@app/data/people/people.models';
import '@app/shared/content/linked-text.directive';
import '@app/shared/images/image-preview/image-preview-dialog.service';
import { sizedImage } from '@app/shared/images/sized-image';
import type { AppComponent } from '@app/shell/app/app.component';
import { RecordScreens } from '@app/shell/links/record-screens';
import '../activity-feed.service';
import { FeedModerationService } from '../feed-moderation.service';
import { FeedPost, type FeedModuleRecord, type PostRecord } from '../feed.models';
import { Likes } from '../likes';
import './author-thumbnail.component';
import template from './feed-post.component.html';
import style from './feed-post.component.css';

/** The longest side of a photo in a post, in pixels. */
const SIDE = 600;

/** One post. What stands inside the element shows below it: its bar, its comments. */
@Component({
  selector: 'txFeedPost',
  inputs: { post: '<' },
  require: { txApp: '^^txApp' },
  transclude: true,
  template,
  style,
})
export class FeedPostComponent {
  post!: PostRecord;
  isDeleting = false;
  private readonly txApp!: Pick<AppComponent, 'getUrlName'>;
  private readonly $state = inject('$state');
  private readonly FeedPost = inject(FeedPost);
  private readonly api = inject('activityFeedApiService');
  private readonly dialogs = inject('$txDialog');
  private readonly failures = inject('$txFailures');
  private readonly feed = inject('activityFeedService');
  private readonly images = inject('$txImagePreviewDialog');
  private readonly likes = new Likes();
  private readonly moderation = inject(FeedModerationService);
  private readonly textOf = inject('unlessEnglishFilter');

  getPost(): PostRecord {
    return this.post;
  }

  getId(): number {
    return this.post.id;
  }

  getModuleId(): number {
    return this.post.module;
  }

  getCreated(): string {
    return this.post.created;
  }

  getAppUrl(): string {
    return this.txApp.getUrlName();
  }

  getFeedModule(): FeedModuleRecord | undefined {
    return this.moderation.getFeedModule(this.post.module);
  }

  get text(): string {
    return this.post.text;
  }

  /** Tells it from others, for those who hear the page. */
  get name(): string {
    const { first_name, last_name } = this.post.author as PersonRecord;
    return this.text || fullName(first_name, last_name);
  }

  get postPhotoSrc(): string {
    return sizedImage(this.post.photo, SIDE);
  }

  get postMine(): boolean {
    return this.isPostMine();
  }

  isPostMine(): boolean {
    return this.moderation.isMine(this.post);
  }

  isPendingModeration(): boolean {
    return this.post.moderation === 'pending' && !!this.getFeedModule()?.moderated;
  }

  isLiked(): boolean | undefined {
    return this.likes.isMine(this.post.likes);
  }

  toggleLike(): Promise<void> {
    const { id } = this.post;
    const app = this.getAppUrl();
    return this.likes.toggle({
      getLikes: () => this.feed.find(id)?.likes ?? [],
      send: (verb) => this.FeedPost[verb](app, id),
      change: (next) => {
        const post = this.feed.find(id);
        if (post) this.feed.onPostLike({ ...post, likes: next(post.likes) });
      },
      ask: () => this.feed.readPost(app, id),
    });
  }

  onClickAuthor(): void {
    const [state, id] = RecordScreens.person;
    void this.$state.go(state, { [id]: (this.post.author as PersonRecord).id });
  }

  async onClickDeletePost(): Promise<void> {
    const { id } = this.post;
    const question = {
      title: this.textOf('ACTIVITY_FEED_ACTION_MENU_DELETE_TITLE', 'Delete Post'),
      content: this.textOf(
        'ACTIVITY_FEED_ACTION_MENU_DELETE_SUBTITLE',
        'Are you sure you want to delete this post?',
      ),
    };
    const isSure = await this.dialogs.confirm(question).then(
      () => true,
      () => false,
    );
    if (!isSure) return;
    this.isDeleting = true;
    try {
      await firstValueFrom(this.api.deletePost(this.getAppUrl(), id));
      this.feed.onPostDelete(id);
    } catch (failure) {
      this.failures.tell(failure);
    }
    this.isDeleting = false;
  }

  openImageDialog(): void {
    if (!this.post.photo) return;
    void this.images.show({ image: this.post.photo, url_name: this.getAppUrl() });
  }
}
