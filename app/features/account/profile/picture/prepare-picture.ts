export const LARGEST_FILE = 5 * 1024 * 1024;
const LOWEST = 100;
const LONGEST_SIDE = 1200;

/**
 * Reads a chosen file as a picture that stands upright and is no larger than needed, in the form of a data
 * address; nothing when it is none, or too small to be seen.
 */
export async function preparePicture(file: File): Promise<string | undefined> {
  if (!file.type.startsWith('image/') || file.size > LARGEST_FILE) return undefined;
  const picture = await createImageBitmap(file);
  if (picture.height < LOWEST) return undefined;
  const scale = Math.min(1, LONGEST_SIDE / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  canvas.getContext('2d')!.drawImage(picture, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL(file.type);
}
