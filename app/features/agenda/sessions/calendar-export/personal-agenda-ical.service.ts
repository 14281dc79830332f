import { inject, Injectable, later } from '@app/kit';
import { native } from '@app/data/device/native';
import { ContextService } from '@app/data/storage/context.service';

/** How long the system browser stays open: it hands the file on to the phone's calendar, and has no more to show. */
const BROWSER_TIME = 2000;

/** Where the attendee's own sessions can be downloaded as a calendar. */
@Injectable()
export class PersonalAgendaIcalService {
  private readonly api = inject('TarvixApi');
  private readonly context = later(ContextService);
  private readonly download = inject('$txDownloadToken');

  getICALUrl(): string {
    const path = this.api.url('apps/:app/download-personal-agenda/', {
      app: this.context().getKey('app'),
    });
    return path + tokenQuery(this.download.getToken());
  }

  onClickICAL(event?: Event): boolean {
    return openDownload(this.getICALUrl(), event);
  }
}

export function tokenQuery(token: string | undefined): string {
  return token ? `?token=${encodeURIComponent(token)}` : '';
}

/** Answers true when the link may be followed as it is; in a phone build it is opened outside of the page. */
export function openDownload(url: string, event?: Event): boolean {
  const browser = native().cordova?.InAppBrowser;
  if (!browser) return true;
  event?.preventDefault();
  const opened = browser.open(url, '_system', 'location=yes');
  setTimeout(() => opened.close(), BROWSER_TIME);
  return false;
}
