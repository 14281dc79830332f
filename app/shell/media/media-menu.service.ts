import { Injectable, inject } from '@angular/core';
import { from, type Observable } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import type { MediaMenuData } from './media-menu/media-menu.component';
import type { CameraOptions } from './media.service';

declare module '@app/kit' {
  interface Services {
    mediaMenuService: MediaMenuService;
  }
}

@Injectable({ providedIn: 'root' })
export class MediaMenuService {
  private readonly polyfill = inject(PolyfillService);

  /** Gives the address of the uploaded picture, or nothing when the attendee wanted none. */
  openMediaMenu(
    appName: string,
    showLoading: boolean,
    cameraOptions?: CameraOptions,
  ): Observable<string | undefined> {
    return from(this.open({ appName, showLoading, cameraOptions }));
  }

  private async open(data: MediaMenuData): Promise<string | undefined> {
    const { MediaMenuComponent } = await import('./media-menu/media-menu.component');
    const label = this.polyfill.get('$translate').instant('USER_PROFILE_PROFILE_UPLOAD_IMAGE');
    const options = { label, size: 'sheet', inputs: { data } } as const;
    return this.polyfill.get('$txDialog').open(MediaMenuComponent, options).result;
  }
}

publish('mediaMenuService', MediaMenuService);
