import { Injectable } from '@angular/core';
import { isPlainObject, merge } from 'es-toolkit';
import type { Config } from '@app/data/environment/config';
import { LAST_SETTINGS, SETTINGS_FILE } from '@app/data/environment/constants';
import { isNative } from '@app/data/device/native';
import { inTime, wait } from '@app/data/loading/wait';
import { takeEarly } from '@app/data/requests/early';
import { readJson, type ReadFailure } from '@app/data/requests/read-json';
import { deviceStorage } from '@app/data/storage/device-storage';
import { askWithRetry, SPLASH_PATIENCE } from '../splash/splash-notice';

/** How long a start waits for newer settings than those of the last one. */
const PATIENCE = 3000;
const PAUSE = 1000;

/** Lays the deployment's own file over the settings that the page was built with. */
@Injectable({ providedIn: 'root' })
export class AppConfigService {
  private appConfig: Partial<Config> = {};
  private loading?: Promise<void>;

  /** Reads once, however many wait for it. Never fails: a server without the file leaves the built settings. */
  loadAppConfig(): Promise<void> {
    return (this.loading ??= this.overlay());
  }

  getConfig(): Partial<Config> {
    return this.appConfig;
  }

  private async overlay(): Promise<void> {
    const kept = deviceStorage.get<Partial<Config>>(LAST_SETTINGS);
    const last = isPlainObject(kept) ? kept : undefined;
    const newest = this.read(last);
    this.appConfig = last ? ((await inTime(newest, PATIENCE)) ?? last) : await newest;
    globalThis.CONFIG = merge(structuredClone(CONFIG), this.appConfig);
  }

  /** On a first start, until an answer comes: without its settings the page finds no server. */
  private async read(last?: Partial<Config>): Promise<Partial<Config>> {
    let hasSaidSo = false;
    for (;;) {
      try {
        const settings = await askWithRetry(() =>
          takeEarly(SETTINGS_FILE, () =>
            readJson<Partial<Config>>(SETTINGS_FILE, { cache: 'no-store' }),
          ),
        );
        if (!isPlainObject(settings)) throw new SyntaxError('It is no object.');
        const names = Object.keys(settings);
        // The page may be built with all that it needs.
        if (names.length === 0 && !last && CONFIG.ABLY_KEY) return {};
        // Neither a file that was emptied by mistake nor another network's answer may take the place of good settings.
        if (!names.some((name) => name in CONFIG)) throw new SyntaxError('It names none.');
        deviceStorage.put(LAST_SETTINGS, settings);
        return settings;
      } catch (failure) {
        const isUnreadable = failure instanceof SyntaxError;
        if (isUnreadable && !hasSaidSo) {
          hasSaidSo = true;
          console.error(`${SETTINGS_FILE} holds no settings. ${failure.message}`);
        }
        if (last) return last;
        // A phone's own file does not come later.
        if (isNative()) return {};
        // Without a key no event opens: the file is missing only for now.
        if ((failure as ReadFailure).status === 404 && CONFIG.ABLY_KEY) return {};
        // What came may be a venue's sign-in page, and the settings come behind it; or it is the file, and they never do.
        const hasWaited = performance.now() > SPLASH_PATIENCE;
        if (isUnreadable && hasWaited && CONFIG.ABLY_KEY) return {};
        await wait(PAUSE);
      }
    }
  }
}
