import { inject, Injectable } from '@app/kit';
import { TosService } from '@app/data/identity/tos.service';
import { apiPath } from '@app/data/requests/addresses';
import { BootstrapperService } from '@app/data/loading/bootstrapper.service';
import { ContextService } from '@app/data/storage/context.service';

/**
 * Points every service that works for one event at a time at that event. Each start of an event does it
 * first; when the attendee goes back to the event before while the next one still loads, it is done again.
 */
@Injectable()
export class EventOnShow {
  private readonly bundles = inject(BootstrapperService);
  private readonly caches = inject('ResourceCache');
  private readonly context = inject(ContextService);
  private readonly expiry = inject('$txAuthExpiryInterceptor');
  private readonly language = inject('$txLanguageInterceptor');
  private readonly languages = inject('i18nService');
  private readonly offline = inject('$txOfflineCache');
  private readonly splash = inject('$txSplashscreen');
  private readonly terms = inject(TosService);
  private choice = new AbortController();

  /** What it gives is aborted by the next choice: an earlier start then no longer counts. */
  choose(appUrl: string): AbortSignal {
    this.choice.abort();
    this.choice = new AbortController();
    this.expiry.setRequestUrl(apiPath('apps/:app/refresh-token/', { app: appUrl }));
    this.context.setKey('app', appUrl);
    this.language.setLanguage(this.languages.getLanguage(appUrl));
    // What does not load now is asked for again when the event shows.
    this.languages.prepare(appUrl).catch(() => undefined);
    this.terms.setApp(appUrl);
    this.offline.setBlock(appUrl);
    return this.choice.signal;
  }

  /** Goes back to the event whose screen still stands, and stops the start of the other one. */
  restore(appUrl: string): void {
    if (this.context.getKey('app') === appUrl) return;
    this.choose(appUrl);
    this.bundles.end();
    this.caches.announceAll();
    this.splash.hide();
  }
}
