import { Pipe } from '@app/kit';

/** `{{ 12345678 | numberMask }}` is "• • • 678". */
@Pipe({ name: 'numberMask' })
export class NumberMaskPipe {
  transform<T>(value: T, masked = 3, kept = 3): T | string {
    if (value == null || value === '') return value;
    const text = String(value);
    return '• '.repeat(masked) + text.slice(Math.max(0, text.length - kept));
  }
}
