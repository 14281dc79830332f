import { inject, Injectable, intoPage } from '@app/kit';
import { ScriptDownloader } from '@app/shared/scripts/script-downloader.service';

declare module '@app/kit' {
  interface Services {
    TwitterWidgets: TwitterWidgets;
  }
}

/** The part of Twitter's script that is used. What it cannot draw it gives as nothing. */
interface Twitter {
  widgets: {
    createTimeline(source: object, host: Element, options: object): Promise<Element | undefined>;
    createHashtagButton(tag: string, host: Element, options: object): Promise<unknown>;
  };
}

interface Queue {
  /** Read by the script when it arrives. */
  _e: ((twitter: Twitter) => void)[];
  ready(callback: (twitter: Twitter) => void): void;
}

declare global {
  var twttr: Queue | undefined;
}

@Injectable('TwitterWidgets')
export class TwitterWidgets {
  private readonly scripts = inject(ScriptDownloader);
  private twitter?: Twitter;

  /** Has the script tell when it is there. It is loaded for whoever wants to see something of it. */
  initialise(): void {
    const waiting: Queue['_e'] = [];
    globalThis.twttr ??= { _e: waiting, ready: (callback) => void waiting.push(callback) };
    globalThis.twttr.ready(intoPage((twitter: Twitter) => (this.twitter = twitter)));
  }

  load(): void {
    this.scripts.getScript(CONFIG.TWITTER_WIDGETS_URL);
  }

  isInitialised(): boolean {
    return !!this.twitter;
  }

  getTwitter(): Twitter | undefined {
    return this.twitter;
  }
}
