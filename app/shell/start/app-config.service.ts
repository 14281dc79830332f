import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { merge } from 'es-toolkit';
import { firstValueFrom } from 'rxjs';
import type { Config } from '@app/data/environment/config';

/** Lays the deployment's own file over the settings that the page was built with. */
@Injectable({ providedIn: 'root' })
export class AppConfigService {
  private readonly http = inject(HttpClient);
  private appConfig: Partial<Config> = {};

  private loading?: Promise<void>;

  /** Reads once, however many wait for it. Never fails: without the file the built settings hold. */
  loadAppConfig(): Promise<void> {
    return (this.loading ??= this.read());
  }

  private async read(): Promise<void> {
    try {
      this.appConfig = await firstValueFrom(
        this.http.get<Partial<Config>>('/assets/data/appConfig.json'),
      );
      globalThis.CONFIG = merge(structuredClone(CONFIG), this.appConfig);
    } catch {
      this.appConfig = {};
    }
  }

  getConfig(): Partial<Config> {
    return this.appConfig;
  }
}
