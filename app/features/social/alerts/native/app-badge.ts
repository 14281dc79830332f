import { inject, intoPage } from '@app/kit';
import { native } from '@app/data/device/native';

/** The app's icon shows how many alerts are unread. */
export function AppBadgeRun(): void {
  const $log = inject('$log');
  const badge = native().cordova?.plugins?.notification?.badge;
  if (!badge) {
    $log.info('Not native. Badges suppressed.');
    return;
  }
  const count$ = inject('$txAlertService').getBadge();
  const show = (count: number) => {
    $log.info(`Updating badge to: ${count}`);
    if (count === 0) badge.clear();
    else badge.set(count);
  };
  $log.info('Checking badge support!');
  badge.hasPermission(
    intoPage((isGranted) => {
      if (isGranted) count$.subscribe(show);
    }),
  );
  badge.configure({ autoClear: true });
}
