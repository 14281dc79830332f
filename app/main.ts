import { platformBrowser } from '@angular/platform-browser';
import { enableProdMode, provideZoneChangeDetection } from '@angular/core';
import { environment } from '@app/data/environment/config';
import { isNative } from '@app/data/device/native';
import { keepOpenedLinks } from '@app/data/device/opened-links';
import { decodable } from '@app/data/requests/addresses';
import { placeAfterSignOn } from '@app/shell/sso/sign-on-place';
import { AppModule } from '@app/shell/start/app.module';

globalThis.CONFIG = environment;
globalThis.VERSION = environment.VERSION;

/** A phone that never reports ready must not keep the page from starting. */
const LONGEST_WAIT_FOR_DEVICE = 3000;

/** One digest for all that happened since the last frame, not one after each answer. */
const ONCE_A_FRAME = { eventCoalescing: true, runCoalescing: true };

let hasStarted = false;

function start(): void {
  if (hasStarted) return;
  hasStarted = true;
  if (environment.PRODUCTION) enableProdMode();
  const address = decodable(placeAfterSignOn(location.href));
  if (address !== location.href) history.replaceState(history.state, '', address);
  platformBrowser()
    .bootstrapModule(AppModule, {
      applicationProviders: [provideZoneChangeDetection(ONCE_A_FRAME)],
    })
    .catch((error: unknown) => console.error(error));
}

if (isNative()) {
  keepOpenedLinks();
  setTimeout(start, LONGEST_WAIT_FOR_DEVICE);
  document.addEventListener('deviceready', start);
} else {
  start();
}
