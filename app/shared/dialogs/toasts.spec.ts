import { TestBed } from '@angular/core/testing';
import { olderLayer } from '@app/testing/older-layer';
import './text-toast.service';
import { ToastService } from './toast.service';

const shown = () =>
  [...document.querySelectorAll('.tx-toast')].map((toast) => [toast.className, toast.textContent]);

describe('toasts', () => {
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => vi.useRealTimers());

  it('stack, show plain text, and go after 3 seconds, or once it is known how something ended', async () => {
    const toasts = olderLayer().get('$txToast');
    void toasts.notify('Saving');
    const gone = toasts.success('<b>Saved</b>');
    vi.advanceTimersByTime(1000);
    void toasts.error({ data: { detail: 'Full' } });
    expect(shown()).toEqual([
      ['tx-toast success', '<b>Saved</b>'],
      ['tx-toast fail', 'Full'],
    ]);
    vi.advanceTimersByTime(2000);
    await gone;
    expect(shown()).toEqual([['tx-toast fail', 'Full']]);
    vi.advanceTimersByTime(1000);
    expect(shown()).toEqual([]);
  });

  it('translate keys in the newer layer, and show a text that is none', () => {
    const toasts = TestBed.inject(ToastService);
    toasts.success('CHANGE_APP_LANGUAGE_SUCCESS');
    toasts.notify('Plain words');
    expect(shown().map(([, text]) => text)).toEqual(['App Language Changed', 'Plain words']);
    vi.advanceTimersByTime(2000);
    expect(shown()).toEqual([]);
  });
});
