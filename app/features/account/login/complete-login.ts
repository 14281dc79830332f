import { inject } from '@app/kit';

/**
 * What leaves the login screen: for the place that the page's address names, else the screen before, else
 * the event's first one.
 */
export function completeLogin(redirect: string | undefined): () => void {
  const $state = inject('$state');
  const navigation = inject('$txNavigation');
  const urls = inject('$urlService');
  return () => {
    const place = placeInPage(redirect);
    if (!place && navigation.canGoBack()) {
      navigation.back();
      return;
    }
    // "Back" must not lead to the login screen again.
    navigation.forget();
    if (place) urls.url(place);
    else void $state.go('app', $state.params, { reload: true });
  };
}

/** Anybody can write a link with a `redirect`: only a path within this page counts. */
export function placeInPage(redirect = ''): string | undefined {
  const place = redirect.startsWith(location.origin)
    ? redirect.slice(location.origin.length)
    : redirect.replace(/^#!?/, '');
  return /^\/(?![/\\])/.test(place) ? place : undefined;
}
