import { SIGN_ON_TOKEN } from '@app/data/environment/constants';
import { placeInPage } from '@app/data/requests/addresses';
import { deviceStorage } from '@app/data/storage/device-storage';

const PLACE = 'sign-on-place';

/** An identity provider's page takes this page's place: what the login was to lead to waits on the device. */
export function keepPlace(): void {
  const redirect = new URLSearchParams(location.search).get('redirect');
  deviceStorage.put(PLACE, placeInPage(redirect ?? ''));
}

/** The provider leads back to the event's first page, with a token. Gives the address to start at, once. */
export function placeAfterSignOn(address: string): string {
  const kept = deviceStorage.getText(PLACE);
  if (!kept) return address;
  deviceStorage.clear(PLACE);
  const [url, place] = [new URL(address), new URL(kept, address)];
  const token = url.searchParams.get(SIGN_ON_TOKEN);
  // Another event's link may have come in between.
  const isWithin = place.pathname.startsWith(url.pathname.replace(/\/*$/, '/'));
  if (!token || !isWithin) return address;
  place.searchParams.set(SIGN_ON_TOKEN, token);
  return place.href;
}
