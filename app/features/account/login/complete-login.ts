import { inject } from '@app/kit';
import { placeInPage } from '@app/data/requests/addresses';

/**
 * What leaves the login screen: for the place that the page's address names, else the screen before, else
 * the event's first one. It takes the login's place in the browser's history: "back" must not lead there again.
 */
export function completeLogin(redirect: string | undefined): () => void {
  const $state = inject('$state');
  const navigation = inject('$txNavigation');
  const urls = inject('$urlService');
  return () => {
    const place = placeInPage(redirect);
    if (!place && navigation.canGoBack()) {
      navigation.back({ location: 'replace' });
      return;
    }
    navigation.forget();
    if (place) urls.url(place, true);
    else void $state.go('app', $state.params, { reload: true, location: 'replace' });
  };
}
