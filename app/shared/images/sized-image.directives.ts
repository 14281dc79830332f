/*
 * Puts the address that sizedImage() makes for a picture on an element, as its `src` or as its CSS
 * background. Each change of an input works the address out again.
 */
import { Directive, inject } from '@app/kit';
import { backgroundOf } from './background';
import { sizedImage } from './sized-image';

/**
 * Without either side the picture keeps its own size; `image-width="96"` alone asks for
 * `?d=96x96`.
 */
const inputs = { imageSrc: '<', imageWidth: '<?', imageHeight: '<?', imageSize: '<?' };

/** `<img tx-image-src image-src="$ctrl.photo" image-width="96">` */
@Directive({ selector: 'txImageSrc', inputs })
export class ImageSrcDirective {
  imageSrc?: string;
  imageWidth?: number;
  imageHeight?: number;
  private readonly element = inject('$element');

  $onChanges(): void {
    this.element.attr('src', sizedImage(this.imageSrc, this.imageWidth, this.imageHeight));
  }
}

/** The same as the background of any element; `image-size` is the style's own word, such as "cover". */
@Directive({ selector: 'txImageBackground', inputs })
export class ImageBackgroundDirective {
  imageSrc?: string;
  imageWidth?: number;
  imageHeight?: number;
  imageSize?: string;
  private readonly element = inject('$element');

  $onChanges(): void {
    // Without `image-size` the picture is stretched to fill the element, whatever its proportions.
    this.element.css({
      backgroundImage: backgroundOf(sizedImage(this.imageSrc, this.imageWidth, this.imageHeight)),
      backgroundSize: this.imageSize || '100% 100%',
      backgroundPosition: 'center',
      backgroundRepeat: 'no-repeat',
    });
  }
}
