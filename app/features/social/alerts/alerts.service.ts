import { Injectable } from '@app/kit';

declare module '@app/kit' {
  interface Services {
    alertsService: AlertsService;
  }
}

/** The shell tells it whose alerts the page shows. */
@Injectable('alertsService')
export class AlertsService {
  /** Nothing is left to do: the cache of alerts follows the event's messages by itself. */
  listenForAlerts(_app: string): void {
    return;
  }
}
