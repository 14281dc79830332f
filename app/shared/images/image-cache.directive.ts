import { withScheme } from '@app/data/requests/addresses';
import { Directive, inject } from '@app/kit';
import { backgroundOf } from './background';
import { ImageCacheService } from './image-cache.service';

/**
 * Shows a picture that a phone build keeps for later: `<img img-cache ic-src="{{ $ctrl.photo }}">`, or as
 * a background `<div img-cache ic-bg="{{ $ctrl.banner }}">`.
 */
@Directive({ selector: 'imgCache' })
export class ImageCacheDirective {
  private readonly cache = inject(ImageCacheService);
  private readonly element = inject('$element');
  private address?: string;

  constructor() {
    const attributes = inject('$attrs');
    // Without a network the browser would draw its sign for a lost picture.
    this.element.on('error', () => this.element.removeAttr('src'));
    attributes.$observe('icSrc', (address?: string) =>
      this.show(address, (found) => this.element.attr('src', found)),
    );
    attributes.$observe('icBg', (address?: string) =>
      this.show(address, (found) => this.element.css('backgroundImage', backgroundOf(found))),
    );
  }

  private show(address = '', draw: (found: string) => void): void {
    this.address = address;
    const found = address && this.cache.locate(withScheme(address));
    if (typeof found === 'string') draw(found);
    else void found.then((late) => address === this.address && draw(late));
  }
}
