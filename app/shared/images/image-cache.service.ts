import { inject, Injectable } from '@app/kit';
import { native, type NativeFile } from '@app/data/device/native';
import { inTime } from '@app/data/loading/wait';
import { IoService } from '@app/data/storage/io.service';

/** How long a picture waits for its file. */
const PATIENCE = 3000;

/** Keeps pictures as files of a phone build, so that they show offline. A browser has its own cache. */
@Injectable()
export class ImageCacheService {
  private readonly files = inject(IoService);
  private readonly kept = new Map<string, Promise<string>>();

  /** Where to load a picture from: its file, or its own address the first time. */
  locate(address: string): string | Promise<string> {
    if (!native().requestFileSystem) return address;
    const known = this.kept.get(address);
    if (known) return known;
    const opened = inTime(this.open(address), PATIENCE);
    const located = opened.then((file) => file ?? address).catch(() => address);
    this.kept.set(address, located);
    return located;
  }

  private async open(address: string): Promise<string> {
    const entry = await this.files.requestFile(`image${hash(address)}`);
    const content = await this.files.readBytes(entry);
    if (content.byteLength > 0) return URL.createObjectURL(new Blob([content]));
    void this.keep(address, entry);
    return address;
  }

  /** Not every server hands its pictures out to a page: those show from their address each time. */
  private async keep(address: string, entry: NativeFile): Promise<void> {
    try {
      const answer = await fetch(address);
      if (!answer.ok) return;
      await this.files.writeFile(entry, await answer.blob());
      this.kept.delete(address);
    } catch (error) {
      console.warn('This picture cannot be kept', error);
    }
  }
}

/** A short name for an address. Files on phones are named by it: it must not change. */
export function hash(text: string): number {
  let value = 0;
  for (let at = 0; at < text.length; at++) {
    value = (value << 5) - value + text.charCodeAt(at);
  }
  return value;
}
