import '@app/shared/dialogs/dialog.service';
import '@app/shared/languages/translation';
import { olderLayer } from '@app/testing/older-layer';
import './password-prompt-dialog.service';

it('two callers share one password prompt, the next one gets a new one', async () => {
  const { get } = olderLayer({
    fakes: { $transitions: { onStart: () => () => undefined } as never },
  });
  const prompt = get('$txPasswordPromptDialog');
  const first = prompt.show();
  expect(prompt.show()).toBe(first);
  await vi.waitFor(() => expect(document.querySelector('dialog')!.open).toBe(true));
  const input = document.querySelector('input')!;
  input.value = 'secret';
  input.dispatchEvent(new Event('input'));
  input.form!.dispatchEvent(new Event('submit'));
  expect(await first).toBe('secret');

  const second = prompt.show();
  expect(second).not.toBe(first);
  document.querySelector('dialog')!.querySelector('button')!.click();
  await expect(second).rejects.toThrow('cancelled');
});
