import { inject, outsidePage, provide } from '@app/kit';
import { App } from '@app/data/app/app.models';

const RETRY = 5000;

/** The push service's app of the platform's own build for all events. */
export const CONTAINER_ONESIGNAL_ID = provide(
  'CONTAINER_ONESIGNAL_ID',
  () => CONFIG.CONTAINER_ONESIGNAL_ID,
);

type PushApp = [entryPoint: string, id: string];

/** Registers a phone for push notifications, as soon as it is known for which app of the push service. */
export function PushSetupRun(): void {
  const $log = inject('$log');
  const device = inject('device');
  if (!device.isNative()) {
    $log.info('Device is not native. Suppressing push notifications.');
    return;
  }
  const { cache } = inject(App);
  const { params } = inject('$uiRouterGlobals');
  const push = inject('onesignal');
  const own: PushApp = ['container', inject(CONTAINER_ONESIGNAL_ID)];
  const containers: Partial<Record<string, PushApp>> = {
    tarvix: own,
    tx: own,
    bellwyn: ['bellwyn_container', CONFIG.BELLWYN_ONESIGNAL_ID],
  };

  const choose = (): PushApp | undefined => {
    if (device.getNativeAppUrl() === 'container') return containers[device.getProvider()];
    const name = params['appUrl'] as string | undefined;
    if (!name) throw new Error('No app URL!');
    const app = cache.single(name);
    if (!app) throw new Error('App has not loaded yet.');
    if (!app.os_app) throw new Error('App as no os_app value.');
    return [name, app.os_app];
  };

  const setUp = () => {
    try {
      push.initialise(...(choose() ?? []));
      $log.info('Push notifications set up.');
    } catch (error) {
      $log.error(`Push notifications failed with message: ${(error as Error).message}`);
      $log.info(`Trying again in ${RETRY}ms`);
      setTimeout(setUp, RETRY);
    }
  };
  outsidePage(setUp);
}
