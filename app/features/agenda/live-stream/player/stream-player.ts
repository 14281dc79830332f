import { noop } from 'es-toolkit';
import type Hls from 'hls.js';
import { inTime } from '@app/data/loading/wait';
import { intoPage, outsidePage } from '@app/kit';

export interface PlayerOptions {
  autoplay: boolean;
  controls: boolean;
  /** What is live has no end to jump to. */
  liveui: boolean;
  /** The address of a still picture; empty for none. */
  poster: string;
  preload: boolean;
  /** One: an empty address has nothing to play. */
  sources: { src: string; type: string }[];
}

const RETRY_AFTER = 5000;
/** The library gives a part of a stream up after more than a minute: the attendee is told before. */
const LONGEST_WAIT = 10_000;

/**
 * Plays a stream in a video element, also after the element has left the page. `onLost` tells when the stream does not
 * come, and when it is back; meanwhile it is asked for again.
 */
export class StreamPlayer {
  private readonly onLost: (isLost: boolean) => void;
  private library?: Hls;
  private retry?: ReturnType<typeof setTimeout>;
  private wait?: ReturnType<typeof setTimeout>;
  private isDisposed = false;
  private isLost = false;

  constructor(
    readonly element: HTMLVideoElement,
    private readonly options: PlayerOptions,
    onLost: (isLost: boolean) => void,
  ) {
    const { autoplay, liveui, poster, preload } = options;
    this.onLost = intoPage(onLost);
    Object.assign(element, { autoplay, poster });
    outsidePage(() => {
      element.onwaiting = this.expect;
      element.onplaying = () => this.tell(false);
      // While nobody watches, what is live would go on coming.
      element.onpause = () => liveui && this.library?.stopLoad();
      element.onplay = () => this.library?.startLoad();
    });
    // A replay waits for the attendee: until then it costs the network nothing.
    if (preload) void this.begin();
  }

  get exists(): boolean {
    return !this.isDisposed;
  }

  /** Empty when there is nothing to play. */
  get source(): string {
    return this.options.sources[0]!.src;
  }

  get paused(): boolean {
    return this.element.paused;
  }

  play(): void {
    if (!this.element.controls) {
      this.element.autoplay = true;
      this.load();
    }
    // What takes the place of this call (a source that comes now, a pause) is no failure.
    void this.element.play().catch(() => undefined);
  }

  /** Fails where there are no floating windows, or when the browser refuses one. */
  async requestPictureInPicture(): Promise<void> {
    await this.element.requestPictureInPicture();
  }

  exitPictureInPicture(): void {
    if (document.pictureInPictureElement === this.element) void document.exitPictureInPicture();
  }

  /** Asks for a lost stream at once. */
  load = (): void => {
    clearTimeout(this.retry);
    if (!this.source) return;
    this.element.controls = this.options.controls;
    // The library looks at the clock many times a second, which changes no screen.
    outsidePage(() => {
      this.expect();
      this.open().catch(() => this.lose());
    });
  };

  dispose(): void {
    this.isDisposed = true;
    clearTimeout(this.retry);
    clearTimeout(this.wait);
    Object.assign(this.element, { onwaiting: null, onplaying: null, onpause: null, onplay: null });
    this.exitPictureInPicture();
    this.library?.destroy();
    this.element.pause();
    this.element.removeAttribute('src');
    this.element.load();
  }

  /** Browsers play nothing by itself to whoever has tapped nowhere: that one starts the stream by its button. */
  private async begin(): Promise<void> {
    const { element } = this;
    // Without a source there is nothing to wait for but a refusal.
    const refusal = element.play().then(noop, ({ name }: DOMException) => name);
    if ((await inTime(refusal, 0)) !== 'NotAllowedError' && this.exists) this.load();
  }

  private async open(): Promise<void> {
    const { element, library } = this;
    // The stream goes on where it was.
    if (library?.levels.length) return library.startLoad();
    // Phones that cannot be handed the parts of a stream play the whole by themselves.
    if (!('MediaSource' in window)) {
      element.onerror = () => this.lose();
      element.onloadedmetadata = () => this.tell(false);
      element.src = this.source;
      return;
    }
    const { default: Library } = await import('hls.js');
    if (this.isDisposed) return;
    library?.destroy();
    this.library = this.connect(Library);
  }

  private connect(Library: typeof Hls): Hls {
    const library = new Library({
      liveDurationInfinity: this.options.liveui,
      workerPath: new URL(`assets/hls.worker.js?${Library.version}`, document.baseURI).href,
    });
    const { ERROR, FRAG_BUFFERED, MANIFEST_PARSED } = Library.Events;
    library.on(ERROR, (_event, { fatal, type }) => {
      if (fatal && type === Library.ErrorTypes.MEDIA_ERROR) library.recoverMediaError();
      else if (fatal) this.lose();
    });
    library.on(MANIFEST_PARSED, () => {
      this.tell(false);
      this.expect();
    });
    library.on(FRAG_BUFFERED, () => this.tell(false));
    library.loadSource(this.source);
    library.attachMedia(this.element);
    return library;
  }

  private lose(): void {
    if (this.isDisposed) return;
    this.tell(true);
    clearTimeout(this.retry);
    this.retry = setTimeout(this.load, RETRY_AFTER);
  }

  /** Whatever comes of the stream ends the wait. */
  private readonly expect = (): void => {
    clearTimeout(this.wait);
    this.wait = setTimeout(() => this.tell(true), LONGEST_WAIT);
  };

  private tell(isLost: boolean): void {
    clearTimeout(this.wait);
    if (isLost !== this.isLost) this.onLost((this.isLost = isLost));
  }
}
