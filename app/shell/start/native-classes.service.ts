import { Injectable } from '@angular/core';
import { isNative, native } from '@app/data/device/native';

/** Styles select on these classes of the page's body. */
@Injectable({ providedIn: 'root' })
export class NativeClassesService {
  readonly NativeClassName = 'native';
  readonly BrowserClassName = 'browser';

  setup(): void {
    const { classList } = document.body;
    classList.add(isNative() ? this.NativeClassName : this.BrowserClassName);
    const platform = native().device?.platform;
    if (platform) classList.add(`native-${platform.toLowerCase()}`);
  }
}
