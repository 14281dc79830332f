import { Injectable, inject } from '@angular/core';
import { from, type Observable } from 'rxjs';
import { PolyfillService, publish } from '@app/kit';
import { MediaMenuComponent } from './media-menu/media-menu.component';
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
    const label = this.polyfill.get('$translate').instant('USER_PROFILE_PROFILE_UPLOAD_IMAGE');
    const data = { appName, showLoading, cameraOptions };
    return from(
      this.polyfill
        .get('$txDialog')
        .open(MediaMenuComponent, { label, size: 'sheet', inputs: { data } }).result,
    );
  }
}

publish('mediaMenuService', MediaMenuService);
