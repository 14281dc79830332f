import { inject, Injectable } from '@app/kit';

export const CONTAINER_KEY = 'tx-container-new';

/** The phone build for all events: it remembers the one whose code the attendee has typed. */
@Injectable()
export class ContainerService {
  private readonly device = inject('device');
  private readonly storage = inject('$txTokenStorage');

  /** The event's URL name. */
  getApp(): string | undefined {
    return this.storage.getText(CONTAINER_KEY);
  }

  setApp(app: string): void {
    this.storage.put(CONTAINER_KEY, app);
  }

  resetApp(): void {
    this.storage.clear(CONTAINER_KEY);
  }

  isContainerApp(): boolean {
    return this.device.isNative() && this.device.getNativeAppUrl() === 'container';
  }
}
