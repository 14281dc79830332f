import { inject, Injectable } from '@app/kit';
import { TosService } from '@app/data/identity/tos.service';
import { ContextService } from '@app/data/storage/context.service';

/**
 * Points every service that works for one event at a time at that event. Each start of an event does it
 * first; when the attendee goes back to the event before while the next one still loads, it is done again.
 */
@Injectable()
export class EventOnShow {
  private readonly caches = inject('ResourceCache');
  private readonly context = inject(ContextService);
  private readonly expiry = inject('$txAuthExpiryInterceptor');
  private readonly language = inject('$txLanguageInterceptor');
  private readonly languages = inject('i18nService');
  private readonly offline = inject('$txOfflineCache');
  private readonly realtime = inject('$txRealtime');
  private readonly splash = inject('$txSplashscreen');
  private readonly terms = inject(TosService);
  /** Counts the changes of event, so that an earlier start can tell that it no longer counts. */
  private turn = 0;

  /** Gives a function that tells whether this event is still the one that was chosen last. */
  choose(appUrl: string): () => boolean {
    const turn = ++this.turn;
    this.expiry.setRequestUrl(`apps/${encodeURIComponent(appUrl)}/refresh-token/`);
    this.context.setKey('app', appUrl);
    this.language.setLanguage(this.languages.getLanguage(appUrl));
    // What does not load now is asked for again when the event shows.
    this.languages.prepare(appUrl).catch(() => undefined);
    this.terms.setApp(appUrl);
    this.offline.setBlock(appUrl);
    this.realtime.register(appUrl);
    return () => turn === this.turn;
  }

  /** Goes back to the event whose screen still stands, and stops the start of the other one. */
  restore(appUrl: string): void {
    if (this.context.getKey('app') === appUrl) return;
    this.choose(appUrl);
    this.caches.announceAll();
    this.splash.hide();
  }
}
