import { Component, Directive, inject, lifetime } from '@app/kit';
import { opensMenu } from '@app/shared/menu/menu';
import type { AppComponent } from '@app/shell/app/app.component';
import type { AgendaModuleComponent } from '../agenda-module/agenda-module.component';
import { openDownload, tokenQuery } from './personal-agenda-ical.service';
import template from './calendar-export.component.html';

/** Offers an agenda's sessions to the attendee's calendar. Its content opens the menu. */
@Component({
  selector: 'txAgendaModuleDownload',
  require: { txApp: '^^txApp', txAgendaModule: '^^txAgendaModule' },
  transclude: true,
  template,
})
export class CalendarExportComponent {
  txApp!: AppComponent;
  txAgendaModule!: AgendaModuleComponent;

  /** The closed menu lets the screen go first. */
  isPainted = false;

  private readonly api = inject('TarvixApi');
  private readonly download = inject('$txDownloadToken');
  private readonly host = inject('$element')[0]!;

  constructor() {
    lifetime().afterPicture(() => (this.isPainted = true));
  }

  /** Nothing while the event keeps its sessions from whoever has no token. */
  getICALUrl(): string | undefined {
    const app = this.txApp.getApp();
    const settings = this.txAgendaModule.getAgendaModule();
    const token = this.download.getToken();
    if (!app || !settings || !(token || app.privacy === 'public')) return undefined;
    const path = this.api.url('apps/:app/modules/:module/agenda/sessions/ical/', {
      app: app.url_name,
      module: settings.module,
    });
    return path + tokenQuery(token);
  }

  getGoogleCalendarUrl(): string | undefined {
    const settings = this.txAgendaModule.getAgendaModule();
    if (!settings?.create_google_calendar || !settings.google_calendar_id) return undefined;
    const address = `${CONFIG.GOOGLE_CALENDAR_URL}/calendar/embed`;
    return `${address}?src=${settings.google_calendar_id}&ctz=Europe/London`;
  }

  onClickICAL(event?: Event): boolean {
    const url = this.getICALUrl();
    return !url || openDownload(url, event);
  }

  getMenu(): HTMLElement {
    return this.host.querySelector<HTMLElement>('.tx-menu')!;
  }
}

/** On a button inside `tx-agenda-module-download`: opens its menu. */
@Directive({
  selector: 'txAgendaModuleDownloadButton',
  require: { export: '^^txAgendaModuleDownload' },
})
export class CalendarExportButtonDirective {
  export!: CalendarExportComponent;
  private readonly host = inject('$element')[0] as HTMLButtonElement;

  $postLink(): void {
    opensMenu(this.host, this.export.getMenu());
  }
}
