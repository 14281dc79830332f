import { finalize, firstValueFrom } from 'rxjs';
import { Component, derived, inject, lifetime } from '@app/kit';
import type { App } from '@app/data/app/app.models';
import type { PersonRecord } from '@app/data/people/people.models';
import { Outbox, type Draft } from '@app/shared/forms/outbox';
import { loggable } from '@app/data/requests/request-line';
import '@app/shared/forms/field-messages.directive';
import '@app/shared/forms/limit.directive';
import { SidebarRightService } from '@app/shared/frame/drawers/sidebars';
import { pictureReader, preparePicture } from '@app/shared/images/chosen-picture';
import type { AppComponent } from '@app/shell/app/app.component';
import '@app/shell/media/media-menu.service';
import '@app/shell/media/media.service';
import '@app/shell/media/upload.service';
import type { ModuleComponent } from '@app/shell/modules/module.component';
import type { Module } from '@app/shell/modules/modules.models';
import '../activity-feed.service';
import type { FeedModuleComponent } from '../feed-module/feed-module.component';
import '../feed-post/author-thumbnail.component';
import { FeedModerationService } from '../feed-moderation.service';
import { FeedPost, type PostRecord } from '../feed.models';
import template from './feed-post-submit.component.html';
import style from './feed-post-submit.component.css';

/** Of a photo, in pixels. */
const bounds = { longestSide: 1024, lowest: 100 };

/** Where the attendee writes a post. */
@Component({
  selector: 'txFeedPostSubmit',
  require: { txApp: '^^txApp', txModule: '^^txModule', feed: '^^txFeedModule' },
  template,
  style,
})
export class FeedPostSubmitComponent {
  app = '';
  readonly isNative = inject('device').isNative();
  private readonly txApp!: Pick<AppComponent, 'getApp' | 'getUrlName'>;
  private readonly txModule!: Pick<ModuleComponent, 'getModule'>;
  private readonly feed!: FeedModuleComponent;
  private readonly FeedPost = inject(FeedPost);
  private readonly life = lifetime();
  private readonly media = inject('mediaService');
  private readonly mediaMenu = inject('mediaMenuService');
  private readonly moderation = inject(FeedModerationService);
  private readonly posts = inject('activityFeedService');
  private readonly read = pictureReader();
  private readonly sidebar = inject(SidebarRightService);
  private readonly token = inject('$txAuthToken');
  private readonly uploads = inject('uploadService');
  /** The post waits for its photo. */
  isReading = false;
  private isMediaLoading = false;
  private isSubmitting = false;

  private readonly outbox = new Outbox<PostRecord>({
    place: () => `post ${this.getModule().id}`,
    getListed: () => this.feed.getNewest(),
    isOwn: (post) => this.moderation.isMine(post),
    ask: () => this.feed.readNewest(),
  });

  readonly preview = derived(
    () => [this.post.photo],
    (photo) => (photo instanceof File ? URL.createObjectURL(photo) : photo),
  );

  constructor() {
    inject('$element')[0]!.addEventListener('change', ({ target }) => {
      const input = target as HTMLInputElement;
      if (input.type !== 'file') return;
      void this.onSelect(input.files?.[0]);
      // The same file may be chosen again.
      input.value = '';
    });
  }

  $onInit(): void {
    this.app = this.txApp.getUrlName();
    this.life.follow(this.media.loading$, (isLoading) => (this.isMediaLoading = isLoading));
    // It went out before the page was loaded anew, or from a screen that was left: nothing else would show it.
    this.life.follow(this.posts.ownPosts$, (post) => {
      const isNews = !this.isSubmitting && !this.posts.find(post.id);
      if (isNews && post.text === this.post.sent?.what) void this.feed.onNewPost(post);
    });
  }

  get post(): Draft {
    return this.outbox.draft;
  }

  get loading(): boolean {
    return this.outbox.isSending || this.isMediaLoading;
  }

  getModule(): Module {
    return this.txModule.getModule();
  }

  getApp(): App | undefined {
    return this.txApp.getApp();
  }

  getAuthor(): PersonRecord | undefined {
    return this.token.getPerson();
  }

  async onSelect(file: File | undefined): Promise<void> {
    if (!file) return;
    this.isReading = true;
    const photo = await this.read(file, () => preparePicture(file, bounds));
    this.isReading = false;
    if (photo) this.post.photo = photo;
  }

  /** On a phone: its camera or photo library. */
  onOpenMediaMenu(): void {
    const picture$ = this.mediaMenu
      .openMediaMenu(this.app, false)
      .pipe(finalize(() => this.media.setLoadingStatus(false)));
    this.life.follow(
      picture$,
      (address) => {
        if (address) this.post.photo = address;
      },
      (failure) => console.error('There is no picture.', loggable(failure)),
    );
  }

  async submitPost(): Promise<void> {
    const { app, post } = this;
    if (this.loading || this.isReading) return;
    this.isSubmitting = true;
    await this.outbox.send(async (text) => {
      if (post.photo instanceof File) {
        post.photo = await firstValueFrom(this.uploads.image(app, post.photo));
      }
      const { photo } = post;
      const stored = new this.FeedPost({ app, module: this.getModule().id, text, photo });
      await stored.$save();
      // It leaves the field as it comes into the list: until then it would seem to be lost.
      await this.feed.onNewPost(stored);
      return stored;
    });
    this.isSubmitting = false;
  }

  onClickLogin(): void {
    void this.sidebar.open();
  }
}
