import { Pipe } from '@app/kit';

const icons: [RegExp, string][] = [
  [/excel/, 'grid_on'],
  [/image/, 'image'],
  [/pdf/, 'insert_drive_file'],
  [/powerpoint/, 'slideshow'],
  [/document|word|text/, 'description'],
];

/** The icon of a file, by its MIME type. */
@Pipe({ name: 'fileicon' })
export class FileIconPipe {
  transform(type?: string | null): string {
    return icons.find(([part]) => part.test(type ?? ''))?.[1] ?? 'insert_drive_file';
  }
}
