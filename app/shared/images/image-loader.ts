import type { auto, Injectable as Annotated } from 'angular';
import { Configurable, inject } from '@app/kit';
import type { Profile } from './progressive-loading';

declare module '@app/kit' {
  interface Services {
    $txImageLoader: ImageLoader;
    $txImageLoaderProvider: ImageLoaderProvider;
  }
}

/** Gives the address of a picture in the size of a profile. */
export type ImageInterceptor = (imageId: unknown, profile: string) => string | undefined;

/** A missing picture is not asked for again on each digest. */
const PAUSE_AFTER_FAILURE = 10_000;

/** One size of a picture. */
export class ProfileImage {
  readonly profileName: string;
  readonly classes: readonly string[];
  downloading = false;
  downloaded = false;
  private failedAt = -Infinity;

  constructor(
    readonly imageId: unknown,
    { name, opts }: Profile,
  ) {
    this.profileName = name;
    this.classes = opts.classes ?? [];
  }

  isWaiting(): boolean {
    const isPaused = Date.now() - this.failedAt < PAUSE_AFTER_FAILURE;
    return !this.downloading && !this.downloaded && !isPaused;
  }

  download(address: string | undefined): void {
    if (!address) return;
    this.downloading = true;
    const picture = new Image();
    picture.onload = () => Object.assign(this, { downloading: false, downloaded: true });
    picture.onerror = () => Object.assign(this, { downloading: false, failedAt: Date.now() });
    picture.src = address;
  }
}

/** A picture in all sizes that the first element to show it asked for. */
export interface AppImage {
  imageId: unknown;
  profileImages: ProfileImage[];
}

/** Loads pictures in several sizes at once, so that a small one shows before the sharp one is there. */
export class ImageLoader {
  readonly appImages = new Map<unknown, AppImage>();

  constructor(
    readonly resolveImageUrl: ImageInterceptor,
    private readonly profiles: readonly Profile[],
  ) {}

  /** All profiles, or those named; what is no name stays as it is. */
  getProfiles(names?: readonly (string | Profile)[]): readonly Profile[] {
    if (!names) return this.profiles;
    return names
      .map((one) => (typeof one === 'string' ? this.profiles.find((p) => p.name === one) : one))
      .filter((profile) => profile !== undefined);
  }

  getAppImageById(imageId: unknown): AppImage | undefined {
    return this.appImages.get(imageId);
  }

  addAppImageIfNone(imageId: unknown, profiles: readonly Profile[]): void {
    if (this.appImages.has(imageId)) return;
    const profileImages = profiles.map((profile) => new ProfileImage(imageId, profile));
    this.appImages.set(imageId, { imageId, profileImages });
  }

  getCurrentLoadedForId(imageId: unknown): ProfileImage | undefined {
    return this.appImages.get(imageId)?.profileImages.findLast(({ downloaded }) => downloaded);
  }

  /** Gives the largest size that is there already. */
  startImageDownloader(imageId: unknown, profiles: readonly Profile[]): ProfileImage | undefined {
    this.addAppImageIfNone(imageId, profiles);
    for (const image of this.appImages.get(imageId)!.profileImages) {
      if (image.isWaiting()) image.download(this.resolveImageUrl(imageId, image.profileName));
    }
    return this.getCurrentLoadedForId(imageId);
  }

  fetchImage(imageId: unknown, names?: readonly (string | Profile)[]): string | undefined {
    const image = this.startImageDownloader(imageId, this.getProfiles(names));
    return image && this.resolveImageUrl(imageId, image.profileName);
  }
}

@Configurable('$txImageLoader')
export class ImageLoaderProvider {
  private interceptor?: string | Annotated<() => ImageInterceptor>;

  /** The name of a service that is the interceptor, or a function with annotations that gives it. */
  setImageInterceptor(interceptor: string | Annotated<() => ImageInterceptor>): this {
    this.interceptor = interceptor;
    return this;
  }

  $get(): ImageLoader {
    const injector: auto.IInjectorService = inject('$injector');
    const interceptor =
      typeof this.interceptor === 'string'
        ? injector.get<ImageInterceptor>(this.interceptor)
        : this.interceptor && injector.invoke(this.interceptor as () => ImageInterceptor);
    return new ImageLoader(
      interceptor ?? (() => undefined),
      inject('$txProgressiveLoading').getProfiles(),
    );
  }
}
