import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { firstValueFrom } from 'rxjs';
import { showToast } from './toasts';

/** The kinds of toast; each is also its class. */
export enum ToastType {
  success = 'success',
  error = 'error',
  notify = 'notify',
}

const DURATION = 2000;

/** Toasts for Angular components. They take translation keys; a text without a translation shows as it is. */
@Injectable({ providedIn: 'root' })
export class ToastService {
  private readonly translations = inject(TranslateService);

  success(message: string): Promise<void> {
    return this.present(ToastType.success, message);
  }

  error(message: string): Promise<void> {
    return this.present(ToastType.error, message);
  }

  notify(message: string): Promise<void> {
    return this.present(ToastType.notify, message);
  }

  /** Done when the toast shows, not when it has gone. */
  private async present(type: ToastType, message: string): Promise<void> {
    const text = await firstValueFrom(this.translations.get(message)).catch(() => message);
    void showToast(String(text), type, DURATION);
  }
}
