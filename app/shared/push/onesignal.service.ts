import { inject, Injectable, outsidePage } from '@app/kit';
import { native, type PushPlugin } from '@app/data/device/native';

declare module '@app/kit' {
  interface Services {
    onesignal: OnesignalService;
  }
}

/** How soon a phone's id is asked for again: a new phone has none until the push service has answered. */
const ASK_AGAIN = 1000;

/** Registers this device with the push service. */
@Injectable('onesignal')
export class OnesignalService {
  private readonly $log = inject('$log');
  private readonly device = inject('device');
  private readonly headers = inject('onesignalInterceptor');

  /** The entry point names how the attendee came in; the app is the push service's own id of one. */
  initialise(entryPoint?: string, pushApp?: string): void {
    if (!entryPoint || !pushApp) return;
    this.$log.info('Initialising OneSignal with', entryPoint, pushApp);
    this.headers.setApp(entryPoint);
    if (!this.device.isNative()) {
      this.initialisePage(pushApp);
      return;
    }
    outsidePage(() => this.register(native().push!, pushApp)).catch((error: unknown) =>
      this.$log.error('This phone gets no push notifications.', error),
    );
  }

  private async register(plugin: PushPlugin, pushApp: string): Promise<void> {
    plugin.initialize(pushApp);
    plugin.Notifications.addEventListener('click', () =>
      this.$log.info('Push notification recieved'),
    );
    void this.askForId(plugin);
    // Without the attendee's word a phone shows none. It asks only once.
    await plugin.Notifications.requestPermission();
  }

  private async askForId(plugin: PushPlugin): Promise<void> {
    const id = await plugin.User.pushSubscription.getIdAsync().catch(() => null);
    if (id) this.headers.setUserId(id);
    else setTimeout(() => void this.askForId(plugin), ASK_AGAIN);
  }

  /** The web page's kit, where there is one, takes its commands from this list. */
  private initialisePage(appId: string): void {
    const page = window as { OneSignal?: unknown[] };
    const options = { appId, autoRegister: true, notifyButton: { enable: false } };
    (page.OneSignal ??= []).push(['init', options]);
  }
}
