import { withScheme } from '@app/data/requests/addresses';
import { inject, Injectable, Pipe } from '@app/kit';

/**
 * The address of a picture in the size that a screen needs: the server makes it. With one side only the
 * picture is a square.
 */
export function sizedImage(address?: string | null, width = 0, height = 0): string {
  if (!address) return '';
  const whole = withScheme(address);
  if (!width && !height) return whole;
  return `${readable(whole.replace(/[?#].*$/, ''))}?d=${width || height}x${height || width}`;
}

/** Decodes only what leaves the address the same, and keeps the quote that would end a style's `url()`. */
function readable(address: string): string {
  try {
    return decodeURI(address.replace(/%(?=0|1|2[25]|5C|7F)/gi, '%25'));
  } catch {
    return address;
  }
}

@Injectable()
export class ImageService {
  applyDimensions(src?: string | null, width?: number, height?: number): string {
    return sizedImage(src, width, height);
  }
}

/** `{{ $ctrl.logo | imageDimensions: 600 : 338 }}` */
@Pipe({ name: 'imageDimensions' })
export class DimensionsPipe {
  private readonly images = inject(ImageService);

  transform(src?: string | null, width?: number, height?: number): string {
    return this.images.applyDimensions(src, width, height);
  }
}
