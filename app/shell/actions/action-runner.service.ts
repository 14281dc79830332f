/*
 * Turns action records into effects: moving to a screen, opening an address or document, showing a
 * text or setting an agenda filter. onClickAction() looks each record's name up in one table and
 * hands its value to the function found there. Most entries go through open(), which pairs a state
 * and its parameter name from RecordScreens with the id. Documents take longer, as their address
 * must be fetched first.
 */
import { inject, Injectable, later } from '@app/kit';
import { MessageDialogComponent } from '@app/shared/dialogs/message-dialog/message-dialog.component';
import { RecordScreens, type RecordScreen } from '@app/shell/links/record-screens';
import { UrlHandlerService } from '@app/shell/links/url-handler.service';
import './actions.models';
import type { ActionName, ActionRecord } from './actions.models';

declare module '@app/kit' {
  interface Services {
    $txActionsService: ActionRunner;
  }
}

/** What organisers attach to tiles, links and answers. Actions that it does not know do nothing here. */
@Injectable('$txActionsService')
export class ActionRunner {
  private readonly $state = inject('$state');
  private readonly agenda = inject('$txAgendaService');
  private readonly dialogs = inject('$txDialog');
  private readonly documents = inject('$txDocument');
  private readonly failures = later('$txFailures');
  private readonly links = inject(UrlHandlerService);
  private opening?: string;

  /**
   * Partial on purpose: a name without an entry, such as AWARD_POINTS, is skipped by the optional
   * call in onClickAction().
   */
  private readonly effects: Partial<Record<ActionName, (value: string) => void>> = {
    OPEN_AGENDA_FILTERS: (id) => this.agenda.openFilter(id),
    OPEN_COMPANY: (id) => this.open(RecordScreens.company, id),
    OPEN_DIALOG: (text) => this.showText(text),
    OPEN_DOCUMENT: (id) => void this.openDocument(id),
    OPEN_INFOBOOTH: (id) => this.open(RecordScreens.infobooth, id),
    OPEN_LIVE_POLL: (id) => this.open(RecordScreens.livePoll, id),
    OPEN_MAP: (id) => this.open(RecordScreens.map, id),
    // Module ids go out as numbers, '12' as 12, while the other screens get the text as it is.
    OPEN_MODULE: (id) => this.open(RecordScreens.module, parseInt(id, 10)),
    OPEN_PROFILE: (id) => this.open(RecordScreens.person, id),
    OPEN_QANDA: (id) => this.open(RecordScreens.qanda, id),
    OPEN_SESSION: (id) => this.open(RecordScreens.session, id),
    OPEN_SURVEY: (id) => this.open(RecordScreens.survey, id),
    OPEN_URL: (url) => void this.links.open(url),
  };

  /** Starts them in their order, none waiting for the one before. */
  onClickAction(actions?: readonly ActionRecord[]): void {
    for (const { action, value } of actions ?? []) this.effects[action]?.(value);
  }

  private open([state, param]: RecordScreen, id: string | number): void {
    void this.$state.go(state, { [param]: id });
  }

  private async openDocument(id: string): Promise<void> {
    // On its way: a second tap opens no second window.
    if (this.opening === id) return;
    // Set before the first await, so a second tap in the same turn already finds it.
    this.opening = id;
    try {
      const app = this.$state.params['appUrl'] as string;
      this.links.open(await this.documents.findUrl(app, id));
    } catch (failure) {
      this.failures().tell(failure);
    }
    // Reached after a failure too, because the catch ends it: the next tap on that document tries
    // again.
    this.opening = undefined;
  }

  private showText(text: string): void {
    this.dialogs.open(MessageDialogComponent, {
      label: 'Action Popup',
      inputs: { text, buttons: [{ text: 'close', value: true }] },
    });
  }
}
