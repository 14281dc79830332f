import '@app/data/identity';
import type { LoginRecord } from '@app/data/identity/login-record';
import '@app/shared/languages/translation';
import { olderLayer } from '@app/testing/older-layer';
import './login.routes';
import './password-reset/password-reset.component';
import './verify-email/verify-email.component';

function page(calls: Record<string, () => Promise<unknown>>) {
  const seen: string[] = [];
  const layer = olderLayer({
    fakes: {
      App: calls,
      $log: { error: () => undefined } as never,
      $state: { go: ((name: string) => seen.push(name)) as never },
      $txDialog: {
        ok: ({ title }: { title: string }) => seen.push(title),
        error: (failure: unknown) => seen.push(JSON.stringify(failure)),
      } as never,
      $txFailures: { tell: () => void seen.push('told') },
    },
  });
  const token = layer.get('$txAuthToken');
  token.setData({ token: 't', user: { valid_email: false } } as LoginRecord);
  return { ...layer, seen, token };
}

describe('the e-mailed link that confirms an address', () => {
  it.each([
    { token: 'good', seen: ['Success', 'app.login'], signedIn: false },
    { token: 'old', seen: ['{"data":{"detail":"Link expired"}}', 'app.login'], signedIn: true },
    { token: '', seen: ['app.login'], signedIn: true },
  ])('"$token" leads to the login screen', async ({ token, seen, signedIn }) => {
    const confirmEmailVerification = () =>
      token === 'good' ? Promise.resolve() : Promise.reject({ detail: 'Link expired' });
    const layer = page({ confirmEmailVerification });
    layer.render('<tx-verify-email token="token"></tx-verify-email>', { token });
    await vi.waitFor(() => expect(layer.seen).toEqual(seen));
    expect(layer.token.isAuthenticated()).toBe(signedIn);
  });
});

describe('the new password', () => {
  it('is sent only when it was typed twice alike and is long enough, until it is taken', async () => {
    const updatePassword = vi.fn(() => Promise.resolve()).mockRejectedValueOnce({ status: -1 });
    const { render, check, seen } = page({ updatePassword });
    const { host } = render(`<tx-password-reset token="'t'" uid="'u'"></tx-password-reset>`);
    const [password, repeated] = host.querySelectorAll('input');
    const submit = host.querySelector<HTMLButtonElement>('[type=submit]')!;
    const tooShort = 'Password must be more than 8 characters.';
    for (const [first, second, ...faults] of [
      ['', '', 'Required', 'Required'],
      ['abc', 'abc', tooShort, ''],
      ['abcd', 'abce', '', 'Passwords do not match'],
      ['abcd', 'abcd', '', ''],
    ] as const) {
      password!.value = first;
      repeated!.value = second;
      for (const input of [password!, repeated!]) {
        input.dispatchEvent(new Event('input'));
        input.dispatchEvent(new Event('blur'));
      }
      check();
      const said = [...host.querySelectorAll('.tx-error')].map(({ textContent }) => textContent);
      expect(said).toEqual(faults);
      expect(submit.disabled).toBe(faults.some(Boolean));
    }
    const send = () => host.querySelector('form')!.dispatchEvent(new Event('submit'));
    send();
    await vi.waitFor(() => expect(seen).toEqual(['told']));
    expect(password!.value).toBe('abcd');
    send();
    const after = ['told', 'Password has been reset!', 'app.login'];
    await vi.waitFor(() => expect(seen).toEqual(after));
    expect(updatePassword).toHaveBeenLastCalledWith('u', 'abcd', 't');
  });
});
