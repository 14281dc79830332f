import { RejectType, type Rejection } from '@uirouter/angularjs';
import { inject, Injectable, intoPage, later, outsidePage } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { AUTH_TOKEN } from '@app/data/identity/auth-token.service';
import { loginDeleted$ } from '@app/data/identity/login-record';
import { forgetAnswers } from '@app/data/loading/throttle';
import { AppRoutes, ErrorHandlingRoutes } from '../routing/routes';
import type { ScreenData } from '../sso/auth.guard';

/** Where a page goes on after somebody has signed out. */
@Injectable()
export class SignedOutService {
  private readonly $state = inject('$state');
  private readonly access = inject('$txAuthAccess');
  private readonly apps = inject(App).cache;
  private readonly navigation = later('$txNavigation');
  private readonly offline = inject('$txOfflineCache');

  /** Opens the event itself in place of what visitors may not see; tells whether it does. */
  leavePrivateScreen(): boolean {
    const { userOnly } = (this.$state.current.data ?? {}) as ScreenData;
    const event = this.apps.single(this.offline.getBlock());
    if (!userOnly && !this.access.isLoginRequired(event)) return false;
    // Whoever comes next has seen nothing yet. "Back" to this screen would ask them to sign in.
    this.navigation().reset();
    const options = { reload: true, location: 'replace' } as const;
    this.$state.go(AppRoutes.APP, {}, options).then(
      () => this.navigation().leaveTwin(),
      ({ type }: Rejection) => {
        // The login's scripts are not here. This screen leads there as soon as there is a network.
        if (type !== RejectType.ERROR) return;
        const { appUrl } = this.$state.params;
        void this.$state.go(ErrorHandlingRoutes.NO_APP, { appUrl }, { location: 'replace' });
      },
    );
    return true;
  }
}

/**
 * Whoever signs out takes the events that are not public along: this device keeps nothing of them, and tabs
 * that still show one go to its login.
 */
export function forgetPrivateEvents(): void {
  const caches = inject('ResourceCache');
  const signedOut = inject(SignedOutService);

  const forget = () =>
    caches
      .forgetPrivate()
      .catch((error: unknown) => console.error('Private events stay on the device.', error));
  loginDeleted$.subscribe(forget);

  const follow = intoPage((isSignedOut: boolean) => {
    // Also whoever signs in next is somebody else.
    forgetAnswers();
    if (!isSignedOut) return;
    void forget();
    signedOut.leavePrivateScreen();
  });
  // The browser tells only the other tabs; without a key all has been deleted.
  outsidePage(() =>
    addEventListener('storage', ({ key, newValue }) => {
      if ((key ?? AUTH_TOKEN) === AUTH_TOKEN) follow(newValue === null);
    }),
  );
}
