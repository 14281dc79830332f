import { inject } from '@app/kit';
import '@app/data/identity';
import type { LoginRecord } from '@app/data/identity/login-record';
import { TosService } from '@app/data/identity/tos.service';
import '@app/shared/dialogs/dialog.service';
import '@app/shared/languages/translation';
import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
// Otherwise it comes with the first dialog, and a busy machine may take longer than the test waits.
import './tos-dialog/tos-dialog.component';
import { TosDialogService } from './tos-dialog.service';
import './tos-user.service';

describe('the terms of an event', () => {
  it('open once a tap, though they take longer than a second one', async () => {
    const page = olderLayer({
      fakes: {
        TarvixApi: apiAt('/api/'),
        $http: { get: () => new Promise(() => undefined) } as never,
        $transitions: { onStart: () => () => undefined } as never,
      },
    });
    const terms = page.run(() => inject(TosDialogService));
    const dialogs = () => document.querySelectorAll('dialog');
    for (let visit = 0; visit < 2; visit++) {
      const shown = [terms.show(), terms.show()];
      await vi.waitFor(() => expect(dialogs()).toHaveLength(1));
      page.get('$txDialog').closeOpenDialog();
      await Promise.allSettled(shown);
      expect(dialogs()).toHaveLength(0);
    }
  });

  it.each([
    { who: 'a visitor', signedIn: false, press: [], gives: true, asked: [] },
    { who: 'one who agreed', agreed: true, press: [], gives: true, asked: ['has-accepted'] },
    {
      who: 'one who accepts after reading all',
      press: ['Privacy Policy', 'Return', 'Accept'],
      gives: true,
      asked: ['has-accepted', 'terms', 'has-accepted', 'agree'],
    },
    { who: 'one who declines', press: ['Decline'], gives: false, staysSignedIn: false },
    { who: 'one who cannot read them', fails: 'terms', press: ['Close'], gives: 'failure' },
    { who: 'one whom nobody can check', fails: 'has-accepted', press: [], gives: 'failure' },
  ])('let $who pass: $gives', async (given) => {
    const { signedIn = true, agreed = false, staysSignedIn = signedIn } = given;
    const asked: string[] = [];
    const answer = (url: string) => {
      const name = url.split('/').at(-2)!;
      asked.push(name);
      return name === given.fails
        ? Promise.reject({ status: 500 })
        : Promise.resolve({ data: { has_agreed: agreed, synopsis: 'short', terms: 'long' } });
    };
    const page = olderLayer({
      fakes: {
        TarvixApi: apiAt('/api/'),
        $http: { get: answer, post: answer } as never,
        $log: { error: () => undefined } as never,
        $transitions: { onStart: () => () => undefined } as never,
      },
    });
    const checks = setInterval(() => page.check());
    onTestFinished(() => clearInterval(checks));
    const token = page.get('$txAuthToken');
    token.clear();
    if (signedIn) token.setData({ token: 't' } as LoginRecord);
    page.run(() => inject(TosService)).setApp('conf');

    const outcome = page
      .get('tosUserService')
      .checkAndShowDialog()
      .catch(() => 'failure');
    for (const name of given.press) {
      await vi.waitFor(() => {
        const buttons = [...document.querySelectorAll<HTMLElement>('dialog button')];
        buttons.find(({ textContent }) => textContent === name)!.click();
      });
    }
    expect(await outcome).toBe(given.gives);
    expect(token.isAuthenticated()).toBe(staysSignedIn);
    expect(document.querySelector('dialog')).toBeNull();
    if (given.asked) expect(asked).toEqual(given.asked);
  });
});
