import { inject } from '@app/kit';
import type { TranslationKey } from '../languages/languages';

/** The largest file that is taken of an attendee. */
const LARGEST_FILE = 5 * 1024 * 1024;

interface Bounds {
  /** A larger picture is made smaller. */
  longestSide?: number;
  /** What is lower cannot be seen. */
  lowest?: number;
}

/** Reads a chosen file as a picture that stands upright; nothing when it is none, or too low. */
export async function drawPicture(
  file: File,
  { longestSide = Infinity, lowest = 0 }: Bounds = {},
): Promise<HTMLCanvasElement | undefined> {
  if (!file.type.startsWith('image/')) return undefined;
  const picture = await createImageBitmap(file);
  if (picture.height < lowest) return undefined;
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas;
}

/** Reads what an attendee has chosen, and says so where it cannot be taken. */
export function pictureReader() {
  const $translate = inject('$translate');
  const toasts = inject('$txToast');
  return async <T>(file: File, read: (file: File) => Promise<T | undefined>) => {
    const isTooLarge = file.size > LARGEST_FILE;
    const picture = isTooLarge ? undefined : await read(file).catch(() => undefined);
    if (!picture) {
      const text = (key: TranslationKey) => $translate.instant(key);
      const fault = `${text('IMAGE_UPLOAD')}: ${text('ERR0R_404_TITLE')}`;
      void toasts.error(isTooLarge ? text('USER_PROFILE_IMAGE_SIZE') : fault);
    }
    return picture;
  };
}

/** The same as a file to upload: cameras only note how a photo has to be turned, and not everybody reads that. */
export async function preparePicture(file: File, bounds?: Bounds): Promise<File | undefined> {
  const canvas = await drawPicture(file, bounds);
  // A moving picture would stand still on a canvas.
  if (canvas && file.type === 'image/gif') return file;
  const content = await new Promise<Blob | null>((resolve) =>
    canvas ? canvas.toBlob(resolve, file.type) : resolve(null),
  );
  return content ? new File([content], file.name, { type: content.type }) : undefined;
}
