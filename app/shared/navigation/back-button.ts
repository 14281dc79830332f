import { isNative } from '@app/data/device/native';
import type { BrowserHistory } from './browser-history';

/**
 * From version 16 on Android asks nobody at "back" and leaves the app, unless the page listens. It does so while there
 * is something to go back to; from the first screen the phone leaves by itself, and finds the app as it was.
 */
export function answerBackButton(): void {
  const { navigation } = window as { navigation?: BrowserHistory };
  // Web views without it are older, and go back in the page's history themselves.
  if (!isNative() || !navigation) return;
  const back = () => history.back();
  const follow = () => {
    // Out of a video that fills the screen the shell leads by itself, once it is asked.
    if (navigation.canGoBack || document.fullscreenElement) {
      document.addEventListener('backbutton', back);
    } else {
      document.removeEventListener('backbutton', back);
    }
  };
  navigation.addEventListener('currententrychange', follow);
  document.addEventListener('fullscreenchange', follow);
  follow();
}
