import { Injectable, inject } from '@app/kit';
import { errorText, NO_MESSAGE } from './error-parser';
import { showToast } from './toasts';

declare module '@app/kit' {
  interface Services {
    $txToast: TextToastService;
    $txUserErrorHandler: UserErrorHandler;
  }
}

const DURATION = 3000;

/** Short notices that go away by themselves. They take texts, translated by the caller. */
@Injectable('$txToast')
export class TextToastService {
  success(message: string): Promise<void> {
    return showToast(message, 'success', DURATION);
  }

  /** Takes any failure as it comes; the fallback shows when it holds no message. */
  error(error: unknown, fallback?: unknown): Promise<void> {
    return showToast(errorText(error, fallback), 'fail', DURATION);
  }

  notify(message: string): Promise<void> {
    return showToast(message, '', DURATION);
  }
}

@Injectable('$txUserErrorHandler')
export class UserErrorHandler {
  private readonly toasts = inject(TextToastService);

  show(message?: string): Promise<void> {
    return this.toasts.error(message || NO_MESSAGE);
  }
}
