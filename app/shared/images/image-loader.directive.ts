import { Directive, inject } from '@app/kit';
import { backgroundOf } from './background';
import './image-loader';
import type { ProfileImage } from './image-loader';
import './progressive-loading';
import type { Profile } from './progressive-loading';

/**
 * `<div tx-image-loader="$ctrl.person.app_picture">` shows a picture as soon as any size of it is there,
 * and sharper ones after it. An `<img>` gets it as its source.
 */
@Directive({ selector: 'txImageLoader' })
export class ImageLoaderDirective {
  private readonly element = inject('$element')[0]!;
  private readonly loader = inject('$txImageLoader');
  private readonly isImage = this.element instanceof HTMLImageElement;
  private imageId?: unknown;
  private profiles: readonly Profile[] = [];

  constructor() {
    const scope = inject('$scope');
    const expression = inject('$attrs')['txImageLoader'] as string;
    scope.$watch(
      () => this.load(scope.$eval(expression)),
      (image?: ProfileImage, previous?: ProfileImage) => this.show(image, previous),
    );
  }

  /** Runs on each digest, so it measures the element only for a new picture. */
  private load(imageId: unknown): ProfileImage | undefined {
    if (!imageId) return undefined;
    if (imageId !== this.imageId) {
      this.imageId = imageId;
      this.profiles = this.chooseProfiles();
    }
    return this.loader.startImageDownloader(imageId, this.profiles);
  }

  /** From the smallest up to the first that fills the element. */
  private chooseProfiles(): readonly Profile[] {
    const profiles = this.loader.getProfiles();
    const { clientWidth = 0, clientHeight = 0 } =
      (this.isImage ? this.element.parentElement : this.element) ?? {};
    const enough = profiles.findIndex(
      ({ opts: { width = 0, height = 0 } }) => width >= clientWidth && height >= clientHeight,
    );
    return enough < 0 ? profiles : profiles.slice(0, enough + 1);
  }

  private show(image?: ProfileImage, previous?: ProfileImage): void {
    this.element.classList.remove(...(previous?.classes ?? []));
    this.element.classList.add(...(image?.classes ?? []));
    const address = image && this.loader.resolveImageUrl(image.imageId, image.profileName);
    if (!this.isImage) this.element.style.backgroundImage = backgroundOf(address);
    else if (address) this.element.setAttribute('src', address);
    else this.element.removeAttribute('src');
  }
}
