import { Injectable } from '@angular/core';
import { publish } from '@app/kit';
import { isNative, native } from './native';

declare module '@app/kit' {
  interface Services {
    device: DeviceService;
  }
}

const MOBILE = /Android|webOS|iPhone|iPad|iPod|BlackBerry|IEMobile|Opera Mini/i;

/** Tells what the page runs on. The middle segments of a phone build's identifier name its maker and event. */
@Injectable({ providedIn: 'root' })
export class DeviceService {
  isMobile(): boolean {
    return MOBILE.test(navigator.userAgent);
  }

  isNative(): boolean {
    return isNative();
  }

  isIos(): boolean {
    return /iPad|iPhone|iPod/.test(navigator.platform);
  }

  /** The first segment of the page's path. */
  getWebAppUrl(): string {
    return location.pathname.split('/')[1] ?? '';
  }

  /** The event that a phone build opens, or "container" where the attendee types one; nothing in a browser. */
  getNativeAppUrl(): string | undefined {
    return native().appInfo && (this.segment(2) ?? '').toLowerCase();
  }

  getProvider(): string {
    return this.segment(1) || 'tarvix';
  }

  private segment(index: number): string | undefined {
    return native().appInfo?.identifier?.split('.')[index];
  }
}

publish('device', DeviceService);
