import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import '../storage/storage.service';
import './auth-token.service';
import { DOWNLOAD_TOKEN_INTERVAL, downloadingModule } from './download-token.service';

describe('the download token', () => {
  const login = (id: number, exp = Infinity) => ({
    token: `login ${id} ${exp}`,
    refresh_token: 'r',
    iat: 0,
    exp,
    user: { id, username: `user${id}`, valid_email: true },
  });

  function page(stored?: ReturnType<typeof login>) {
    /** Each gives a token, or without one is lost. */
    const answers: ((token?: string) => Promise<void>)[] = [];
    const layer = olderLayer({
      modules: [downloadingModule.name],
      fakes: {
        TarvixApi: apiAt('/api/'),
        $http: {
          get: () =>
            new Promise((resolve, reject) =>
              answers.push(async (token) => {
                if (token) resolve({ data: { token, expires: '2027-05-05T10:00:00Z' } });
                else reject(new Error('lost'));
                await vi.advanceTimersByTimeAsync(0);
              }),
            ),
        } as never,
      },
    });
    const signedIn = layer.get('$txAuthToken');
    const signIn = (record?: ReturnType<typeof login>) => {
      if (record) signedIn.setData(record);
      else signedIn.clear();
      layer.check();
    };
    signIn(stored);
    return { answers, signIn, download: layer.get('$txDownloadToken') };
  }

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it('is asked for at each sign-in and every six hours, and forgotten at sign-out', async () => {
    const { answers, signIn, download } = page();
    expect(answers).toHaveLength(0);
    signIn(login(1));
    await answers[0]!('d1');
    expect(download.getToken()).toBe('d1');
    expect(download.getExpiry()).toEqual(new Date('2027-05-05T10:00:00Z'));
    await vi.advanceTimersByTimeAsync(DOWNLOAD_TOKEN_INTERVAL);
    expect(answers).toHaveLength(2);
    signIn();
    await answers[1]!('too late');
    expect(download.getToken()).toBeUndefined();
  });

  it('waits at the start until an expired login was renewed', () => {
    const { answers, signIn } = page(login(1, 1));
    expect(answers).toHaveLength(0);
    signIn(login(1));
    expect(answers).toHaveLength(1);
  });

  it('is asked for again where it got lost', async () => {
    const { answers, download } = page(login(1));
    await answers[0]!();
    await vi.advanceTimersByTimeAsync(15_000);
    await answers[1]!('d1');
    await vi.advanceTimersByTimeAsync(3_600_000);
    expect(answers).toHaveLength(2);
    expect(download.getToken()).toBe('d1');
  });
});
