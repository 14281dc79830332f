import { Injectable } from '@angular/core';
import { provide } from '@app/kit';
import { deviceStorage, type DeviceStorage } from './device-storage';

declare module '@app/kit' {
  interface Services {
    $txTokenStorage: DeviceStorage;
  }
}

provide('$txTokenStorage', () => deviceStorage);

/** Angular's name for the device's storage. */
@Injectable({ providedIn: 'root' })
export class StorageService {
  put(key: string, value: unknown): void {
    deviceStorage.put(key, value);
  }

  get<T = unknown>(key: string): T | undefined {
    return deviceStorage.get<T>(key);
  }

  getText(key: string): string | undefined {
    return deviceStorage.getText(key);
  }

  clear(key: string): void {
    deviceStorage.clear(key);
  }
}
