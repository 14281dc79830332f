import { Injectable } from '@angular/core';
import type { TranslationKey } from '../languages/languages';
import { translate } from '../languages/translation';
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
  success(message: string): void {
    this.present(ToastType.success, message);
  }

  error(message: string): void {
    this.present(ToastType.error, message);
  }

  notify(message: string): void {
    this.present(ToastType.notify, message);
  }

  private present(type: ToastType, message: string): void {
    void showToast(translate(message as TranslationKey), type, DURATION);
  }
}
