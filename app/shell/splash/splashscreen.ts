import { inject, Injectable } from '@app/kit';
import { native } from '@app/data/device/native';

declare module '@app/kit' {
  interface Services {
    $txSplashscreen: Splashscreen;
  }
}

const HIDDEN = 'tx-hide';

/** The picture that covers the page while an event starts; its elements stand in the page itself. */
@Injectable('$txSplashscreen')
export class Splashscreen {
  private readonly device = inject('device');
  private readonly overlay = document.getElementById('tx-splashscreen');
  private readonly picture = document.getElementById('tx-splashscreen-image');
  private lastImage?: string;

  constructor() {
    // A phone build has a splash of its own.
    if (this.device.isNative()) this.destroy();
  }

  show(): void {
    this.overlay?.classList.remove(HIDDEN);
    if (this.device.isNative()) native().splashscreen?.show();
  }

  hide(): void {
    this.overlay?.classList.add(HIDDEN);
    if (this.device.isNative()) native().splashscreen?.hide();
  }

  destroy(): void {
    this.overlay?.remove();
  }

  setImage(url: string): void {
    if (url === this.lastImage || !this.picture) return;
    this.lastImage = url;
    this.picture.style.backgroundImage = `url(${JSON.stringify(url)})`;
    this.picture.style.opacity = '1';
  }
}
