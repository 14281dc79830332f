import { attributesModule, eventListenersModule, h, init, type VNode } from 'snabbdom';
import { Component, inject, lifetime } from '@app/kit';
import { readRichText, RICH_TEXT } from '@app/shared/content/sanitizer';
import { formatDate } from '@app/shared/dates/dates';
import { relativeTime } from '@app/shared/dates/words';
import type { TranslationKey } from '@app/shared/languages/languages';
import type { AppComponent } from '@app/shell/app/app.component';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import { AlertService } from '../alert.service';
import type { Alert } from '../alerts.models';

const patch = init([attributesModule, eventListenersModule]);

/** The list of alerts as one tree of light nodes. Those that were unread when it was opened are marked as new. */
@Component({
  selector: 'vdAlertsList',
  inputs: { alerts: '<', archivedList: '<?' },
  require: { txApp: '^^txApp' },
  style: `
    vd-alerts-list {
      .tx-card {
        margin-bottom: var(--tx-space-3);
      }

      strong {
        color: var(--tx-primary-ink);
      }

      p {
        white-space: pre-line;
      }
    }
  `,
})
export class VdAlertsListComponent {
  alerts?: readonly Alert[];
  archivedList?: boolean;
  txApp!: Pick<AppComponent, 'getApp'>;

  private readonly $translate = inject('$translate');
  private readonly failures = inject('$txFailures');
  private readonly host = inject('$element')[0]!;
  private readonly life = lifetime();
  private readonly links = inject(UrlHandlerService);
  private readonly requests = inject(AlertService);
  private readonly state = inject('$txAlertService');
  private readonly token = inject('$txAuthToken');
  private readonly readBefore = this.state.getReadReceipts();
  private tree?: VNode | Element;

  $onInit(): void {
    this.tree = this.host.appendChild(document.createElement('div'));
    this.host.addEventListener('click', (event) => this.followLink(event));
    this.$onChanges();
  }

  $onChanges(): void {
    if (!this.tree) return;
    const alerts = [...(this.alerts ?? [])].sort((a, b) => +b.start - +a.start);
    const none = this.archivedList ? 'ALERTS_NO_ARCHIVED_ALERTS' : 'ALERTS_ALL_ARCHIVED';
    const cards = alerts.map((alert) => this.card(alert));
    const content = cards.length > 0 ? cards : [h('p.tx-card.tx-empty', this.text(none))];
    this.tree = patch(this.tree, h('div', content));
    this.life.after(0, () => alerts.forEach((alert) => this.state.setAlertRead(alert)));
  }

  private card(alert: Alert): VNode {
    const { description, description_rich: rich, id, start, title } = alert;
    const time = formatDate(start, 'DD/MM/YY hh:mma', this.txApp.getApp()?.timezone);
    const isNew = !this.readBefore.includes(id);
    return h('article.tx-card', { key: id }, [
      h('h2', title),
      h('small.tx-soft', [
        `${time} `,
        isNew ? h('strong', `${this.text('ALERTS_NEW')} `) : undefined,
        h('em', relativeTime(start)),
      ]),
      rich ? richText(rich) : h('p', description),
      this.token.isAuthenticated() ? this.button(alert) : undefined,
    ]);
  }

  private button(alert: Alert): VNode {
    const click = (event: Event) => this.toggle(alert, event.currentTarget as HTMLButtonElement);
    const key = this.archivedList ? 'ALERTS_UNARCHIVE' : 'ALERTS_ARCHIVE';
    return h('button.tx-button', { attrs: { type: 'button' }, on: { click } }, this.text(key));
  }

  private async toggle(alert: Alert, button: HTMLButtonElement): Promise<void> {
    const archive = !this.archivedList;
    button.disabled = true;
    try {
      const answer = archive ? alert.sendArchive() : alert.sendUnarchive();
      await this.requests.noteWhen(answer, alert, archive);
    } catch (failure) {
      this.failures.tell(failure);
    }
    button.disabled = false;
  }

  private followLink(event: Event): void {
    const address = (event.target as Element).closest(`.${RICH_TEXT} a`)?.getAttribute('href');
    if (!address) return;
    event.preventDefault();
    this.links.open(address);
  }

  private text(key: TranslationKey): string {
    return this.$translate.instant(key);
  }
}

/** Links to the platform's own web site lead nowhere. */
function richText(html: string): VNode {
  const text = html.replaceAll(`https://${CONFIG.TARVIX_URL}`, '#');
  const fill = ({ elm }: VNode) =>
    (elm as Element).replaceChildren(readRichText(text, 'organiser').content);
  return h(`div.${RICH_TEXT}`, { key: text, hook: { insert: fill } });
}
