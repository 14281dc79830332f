import { inject, Injectable } from '@app/kit';
import { native } from '@app/data/device/native';
import { decodable, isApiUrl, parseAddress } from '@app/data/requests/addresses';
import { leaveSteps } from '@app/shared/dialogs/back-steps';
import { hostOf, isOnHost, readLink, withToken } from './link-address';

/**
 * Decides where a link opens: links to events in this page, all others outside of it. Files of the
 * backend get the download token, for a browser cannot send the login.
 */
@Injectable()
export class UrlHandlerService {
  private readonly $location = inject('$location');
  private readonly download = inject('$txDownloadToken');
  private domains: string[] = [];

  /** The event's own domains: one, several separated by commas or blanks, a list, or none. */
  setBaseUrl(domains: string | readonly string[] | null | undefined): void {
    const links = [domains ?? []].flat().flatMap((text) => text.split(/[\s,]+/));
    this.domains = links.map(hostOf).filter((host) => host !== undefined);
  }

  /** The caller has nothing left to do with the link, whatever the answer. */
  open(link: string | null | undefined): false | undefined {
    const address = readLink(link);
    if (!address) return false;
    if (this.isMeetingUrl(address)) {
      this.openInBrowser(address);
      return undefined;
    }
    const isOutside = this.isApiUrl(address) || this.isMarkettingWebsite(address);
    if (this.isAppUrl(address) && !isOutside) this.openInApp(address);
    else this.openInBrowser(address);
    return false;
  }

  isAppUrl(link: string): boolean {
    const hosts = [CONFIG.TARVIX_URL, CONFIG.TXEVENTAPP_URL, ...this.domains];
    return hosts.some((host) => isOnHost(link, host)) || this.compareOrigin(link);
  }

  isApiUrl(link: string): boolean {
    return isApiUrl(link, CONFIG.API_URL);
  }

  /** The first page of the platform's site is no event. */
  isMarkettingWebsite(link: string): boolean {
    return hostOf(link) === CONFIG.TARVIX_URL && parseAddress(link)?.pathname === '/';
  }

  isMeetingUrl(link: string): boolean {
    return isOnHost(link, CONFIG.MEETING_URL);
  }

  /** Whether a link leads to the page's own host, as one without a host does. */
  compareOrigin(link: string): boolean {
    return hostOf(link) === this.getHostname().replace(/^www\./, '');
  }

  /** Only the path counts: it names the event and the screen. */
  openInApp(link: string): void {
    this.goTo(parseAddress(link)!.pathname);
  }

  /** Opens an address of the page's own. */
  goTo(address: string): void {
    const open = () => void this.$location.url(decodable(address));
    const left = leaveSteps();
    if (left) void left.then(open);
    else open();
  }

  /** On a phone by its plugin, else in a window of its own. */
  openInBrowser(link: string): void {
    const token = this.isApiUrl(link) && this.download.getToken();
    const address = token ? withToken(link, token) : link;
    const browser = native().cordova?.InAppBrowser;
    if (browser) browser.open(address, '_system');
    // The page stays: the device opens another program. Safari and Firefox would leave an empty window.
    else if (!hostOf(address)) window.open(address, '_self');
    // The other site must not get hold of this window.
    else window.open(address, '_system', 'noopener');
  }

  getHostname(): string {
    return location.hostname;
  }

  /** What follows the platform's hosts. */
  flattenAppUrl(link: string): string {
    const hosts = [CONFIG.TXEVENTAPP_URL, CONFIG.TARVIX_URL];
    return hosts.reduce((rest, host) => rest.split(`${host}/`).at(-1)!, link);
  }

  /** Whether it leads to a telephone or a mail program. */
  isInteractiveUrl(link: string): boolean {
    return /^(tel|mailto)/.test(link);
  }

  getIndexOfUrl(link: string, text: string): boolean {
    return link.toLowerCase().includes(text);
  }
}
