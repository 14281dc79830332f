import { inject, Injectable } from '@app/kit';
import { native } from '@app/data/device/native';
import { languageChanged$, translate } from '@app/shared/languages/translation';

declare module '@app/kit' {
  interface Services {
    $txSplashscreen: Splashscreen;
  }
}

const HIDDEN = 'tx-hide';

/**
 * The picture that covers the page while an event starts; its elements stand in the page itself. A phone build has one
 * of its own above it, until the event, its failure or the page's splash with a sentence can be seen.
 */
@Injectable('$txSplashscreen')
export class Splashscreen {
  private readonly device = inject('device');
  private readonly overlay = document.getElementById('tx-splashscreen');
  private readonly picture = document.getElementById('tx-splashscreen-image');
  private readonly notice = document.querySelector<HTMLTemplateElement>('#tx-splashscreen-notice');
  private lastImage?: string;

  constructor() {
    languageChanged$.subscribe(() => this.translateNotice());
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

  private translateNotice(): void {
    const [sentence, button] = this.notice?.content.firstElementChild?.children ?? [];
    if (sentence) sentence.textContent = translate('ERROR_APP_FAILED_TO_LOAD_B');
    if (button) button.textContent = translate('ERROR_APP_FAILED_RETRY');
  }
}
