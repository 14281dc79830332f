import { inject, intoPage, outsidePage } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { AUTH_TOKEN } from '@app/data/identity/auth-token.service';
import { loginDeleted$ } from '@app/data/identity/login-record';

/**
 * Whoever signs out takes the events that are not public along: this device keeps nothing of them, and tabs
 * that still show one go to its login.
 */
export function forgetPrivateEvents(): void {
  const $state = inject('$state');
  const { cache } = inject(App);
  const access = inject('$txAuthAccess');
  const caches = inject('ResourceCache');
  const offline = inject('$txOfflineCache');

  const forget = () =>
    caches
      .forgetPrivate()
      .catch((error: unknown) => console.error('Private events stay on the device.', error));
  loginDeleted$.subscribe(forget);

  const follow = intoPage(() => {
    void forget();
    if (access.isLoginRequired(cache.single(offline.getBlock()))) void $state.reload();
  });
  // The browser tells only the other tabs; without a key all has been deleted.
  outsidePage(() =>
    addEventListener('storage', ({ key, newValue }) => {
      if (newValue === null && (key ?? AUTH_TOKEN) === AUTH_TOKEN) follow();
    }),
  );
}
