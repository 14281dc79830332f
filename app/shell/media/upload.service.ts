import { Injectable, inject } from '@angular/core';
import { map, type Observable, switchMap } from 'rxjs';
import { v4 as uuid } from 'uuid';
import { publish } from '@app/kit';
import { EnvironmentService } from '@app/data/environment/environment.service';
import { HttpClient } from '@app/data/requests/http-client';
import { AwsService } from './aws.service';
import type { PictureFile } from './media.service';

declare module '@app/kit' {
  interface Services {
    uploadService: UploadService;
  }
}

interface StoredImage {
  app_image: { image_url: string };
}

/** Puts a file into the backend's store, and makes an image of the event of it. */
@Injectable({ providedIn: 'root' })
export class UploadService {
  private readonly aws = inject(AwsService);
  private readonly environment = inject(EnvironmentService);
  private readonly http = inject(HttpClient);

  /** Gives the file's address in the store, from where the backend soon removes it. */
  upload(app: string, file: PictureFile): Observable<string> {
    const name = file.name || this.getKey(app, this.getExtension(file.type));
    // Phones call every picture alike: without a name of its own one would take another's place.
    const filename = encodeURIComponent(`${uuid()}-${name}`);
    return this.aws
      .getUploadUrl(app, filename)
      .pipe(
        switchMap(({ url, fields }) =>
          this.http
            .post(url, { ...fields, file }, { 'Content-Type': 'application/x-www-form-urlencoded' })
            .pipe(map(() => this.getDestination(url, filename))),
        ),
      );
  }

  /** Gives the lasting address of the picture. */
  image(app: string, file: PictureFile): Observable<string> {
    const path = this.environment.url('apps/:app/images/from-temp-url/', { app });
    return this.upload(app, file).pipe(
      switchMap((url) => this.http.post<StoredImage>(path, { app, url, name: 'unused' })),
      map(({ app_image }) => app_image.image_url),
    );
  }

  getExtension(type: string): string {
    return `.${type.split('/').at(-1)}`;
  }

  getKey(app: string, extension: string): string {
    return `${app}-${Date.now()}${extension}`;
  }

  getDestination(url: string, filename: string): string {
    return `${url}temp/${filename}`;
  }
}

publish('uploadService', UploadService);
