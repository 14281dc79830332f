import { Injectable } from '@app/kit';

/** Brings scripts of other services into the page, such as a map's. */
@Injectable()
export class ScriptDownloader {
  /** Each address once, however often it is asked for. */
  getScript(address: string): void {
    const script = document.createElement('script');
    script.src = address;
    const isThere = Array.from(document.scripts).some(({ src }) => src === script.src);
    if (address && !isThere) document.head.append(script);
  }
}
