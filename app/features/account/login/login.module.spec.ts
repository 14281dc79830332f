import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import '@app/data/identity';
import type { LoginRecord } from '@app/data/identity/login-record';
import { loginModule } from './login.module';

describe('a login that the server no longer renews', () => {
  it.each([
    { state: 'app.modules.agenda', appUrl: 'Demo', goes: ['app.login'] },
    { state: 'app.modules.agenda', appUrl: 'other', goes: [] },
    { state: 'app.reset-password', appUrl: 'demo', goes: [] },
    { state: '', appUrl: undefined, goes: [] },
  ])('leads from "$state" of $appUrl to $goes', async ({ state, appUrl, goes }) => {
    const went: string[] = [];
    const layer = olderLayer({
      modules: [loginModule.name],
      fakes: {
        TarvixApi: apiAt('/api/'),
        $state: {
          current: { name: state },
          params: { appUrl } as never,
          go: ((name: string) => went.push(name)) as never,
        },
        $txDialog: { closeOpenDialog: () => went.push('dialog closes') } as never,
        $$angularInjector: { get: () => ({ getKey: () => 'demo' }) },
      },
    });
    const token = layer.get('$txAuthToken').setData({ token: 't' } as LoginRecord);
    const config = { method: 'POST', url: '/api/', renews: token.getData() };
    const refused = { status: 401, config } as never;
    await layer
      .get('$txAuthInterceptor')
      .responseError(refused)
      .catch(() => undefined);

    expect(went).toEqual(['dialog closes', ...goes]);
  });
});
