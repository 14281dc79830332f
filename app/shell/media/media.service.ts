import { Injectable, inject } from '@angular/core';
import { BehaviorSubject, defer, Observable } from 'rxjs';
import { intoPage, publish } from '@app/kit';
import { native } from '@app/data/device/native';
import { IoService } from '@app/data/storage/io.service';

declare module '@app/kit' {
  interface Services {
    mediaService: MediaService;
  }
}

/** Where a picture comes from, in the camera plugin's own numbers. */
export enum SourceType {
  Album = 0,
  Cam = 1,
}

/** A picture's content and name: a `File`, or the like. */
export type PictureFile = Blob & Pick<File, 'name'>;

/** Handed to the camera plugin as they are. */
export interface CameraOptions {
  allowEdit?: boolean;
  targetWidth?: number;
  targetHeight?: number;
  sourceType?: SourceType;
}

/** The plugin's word for "give me the picture's file". */
const FILE_URI = 1;

const defaults = {
  allowEdit: false,
  correctOrientation: true,
  destinationType: FILE_URI,
  quality: 60,
};

/** The phone's camera and photo library, and the one flag that says that a picture is on its way. */
@Injectable({ providedIn: 'root' })
export class MediaService {
  private readonly loading = new BehaviorSubject(false);
  readonly loading$ = this.loading.asObservable();
  private readonly files = inject(IoService);

  setLoadingStatus(isLoading: boolean): void {
    this.loading.next(isLoading);
  }

  /** Gives the address of the picture's file on the device. */
  getImage(options: CameraOptions = {}): Observable<string> {
    return new Observable((subscriber) => {
      const fail = (reason: string) => subscriber.error(`Unable to get picture: ${reason}`);
      const { camera } = native();
      const done = (uri: string) => {
        subscriber.next(uri);
        subscriber.complete();
      };
      // What the plugin gives back is no way to stop it: it must not be returned.
      if (camera) camera.getPicture(intoPage(done), intoPage(fail), { ...defaults, ...options });
      else fail('this device has no camera plugin');
    });
  }

  getBlob(uri: string): Observable<PictureFile> {
    return defer(() => this.read(uri));
  }

  private async read(uri: string): Promise<PictureFile> {
    try {
      const content = await this.files.readBytes(await this.files.resolveFile(uri));
      const name = decodeURIComponent(uri.split(/[?#]/)[0]!.split('/').at(-1)!);
      // The backend takes all pictures of a camera as this type, whatever they are.
      const picture = new Blob([content], { type: 'image/png' });
      // On a phone `File` is the file plugin's own, and no picture.
      return Object.assign(picture, { name, lastModifiedDate: new Date() });
    } catch (error) {
      console.error('Failed file read: ', error);
      throw error;
    }
  }
}

publish('mediaService', MediaService);
