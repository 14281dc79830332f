import { olderLayer } from '@app/testing/older-layer';
import { loggable } from '@app/data/requests/request-line';
import { errorsModule } from './errors.module';

const FIELDS = 'Please check all of your fields are correct and try again.';
const SERVER = 'There was a problem completing that request. Please contact a member of support';
const LOST = 'Please check your connection and try again';

describe('a failed request', () => {
  /** Sends a request that fails, and tells what the attendee sees of it. */
  async function fail(
    status: number,
    answer: unknown,
    body?: object,
    isTapped = false,
    { isSignedIn = false, noToast = undefined as boolean | undefined } = {},
  ) {
    const shown: unknown[] = [];
    const layer = olderLayer({
      modules: [errorsModule.name],
      fakes: {
        $txDialog: {
          ok: (message) => void shown.push(message) as never,
          error: (error) => void shown.push({ error }) as never,
        },
        $txToast: { error: (text) => void shown.push(text) as never },
        $txAuthToken: { isAuthenticated: () => isSignedIn },
        $httpBackend: ((...[, , , done]: [string, string, unknown, (...a: unknown[]) => void]) =>
          done(status, answer)) as never,
      },
    });
    let failure: { status: number } | undefined;
    layer
      .get('$http')
      .post('/api/x/', body, { noToast })
      .catch((response) => (failure = response));
    layer.check();
    await vi.waitFor(() => expect(failure).toBeDefined());
    expect(failure!.status).toBe(status);
    if (isTapped) layer.get('$txFailures').tell(failure);
    return shown;
  }

  const general = (errors: unknown) => ({ non_field_errors: errors });

  it.each([
    [
      400,
      general(['Not yet validated.']),
      'Email Verification',
      'Not yet validated.This email may have gone into your spam folder.',
    ],
    [400, general('Too late'), 'Error', 'Too late'],
    [422, general(['a', 'b']), 'Error', 'a'],
    [403, general(['Not validated']), 'Error', 'Not validated'],
  ])('with general errors opens a dialog (%i, %j)', async (status, answer, title, content) => {
    expect(await fail(status, answer, { noToast: true })).toEqual([{ title, content }]);
  });

  it('is told of once, however many requests have waited for its answer', () => {
    const error = vi.fn();
    const layer = olderLayer({
      modules: [errorsModule.name],
      fakes: { $txDialog: { error } },
    });
    const answer = { status: 500, data: general('Down') } as never;
    const { responseError } = layer.get('$txErrorInterceptor');
    responseError(answer).catch(() => undefined);
    responseError(answer).catch(() => undefined);
    expect(error).toHaveBeenCalledOnce();
  });

  it('of a broken server shows its general errors as they came', async () => {
    expect(await fail(503, general(['Down']))).toEqual([{ error: ['Down'] }]);
  });

  it.each([
    [400, [FIELDS], [FIELDS]],
    [422, [FIELDS], [FIELDS]],
    [500, [SERVER], [SERVER]],
    [401, [], []],
    [404, [], [SERVER]],
    [-1, [], [LOST]],
  ])('of status %i shows %j, and %j when it was tapped', async (status, toasts, tapped) => {
    expect(await fail(status, { name: ['x'] })).toEqual(toasts);
    expect(await fail(status, null, { noToast: true })).toEqual([]);
    expect(await fail(status, null, {}, true)).toEqual(tapped);
  });

  it('says so when the login of somebody who is signed in could not be renewed', async () => {
    expect(await fail(401, null, {}, true, { isSignedIn: true })).toEqual([LOST]);
  });

  it('is told of by the screen that wants to, as the server has put it', async () => {
    const full = { detail: 'Full' };
    expect(await fail(400, full, {}, false, { noToast: true })).toEqual([]);
    expect(await fail(400, full, {}, true, { noToast: true })).toEqual(['Full']);
  });

  it.each([
    [400, ['Full']],
    [409, ['Full']],
    [422, ['Full']],
    [500, [SERVER]],
  ])('of status %i may say why', async (status, toasts) => {
    expect(await fail(status, { detail: 'Full' }, {}, true)).toEqual(toasts);
  });
});

it('a tap that fails by a fault of the page leaves that in the console', () => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  const error = vi.fn();
  const layer = olderLayer({ modules: [errorsModule.name], fakes: { $txToast: { error } } });
  const fault = new TypeError('broken');
  layer.get('$txFailures').tell(fault);
  expect([log.mock.calls, error.mock.calls]).toEqual([[[fault]], [[LOST]]]);
  log.mockRestore();
});

it('an exception in a screen is reported and logged, and the rest of the page is drawn', () => {
  const broken = new Error('broken');
  const report = vi.fn();
  const warn = vi.fn();
  vi.stubGlobal('reportError', report);
  const { host } = olderLayer({ fakes: { $log: { warn } as never } }).render(
    '<p><i>{{ fail() }}</i><b>{{ 1 + 1 }}</b></p>',
    {
      fail: () => {
        throw broken;
      },
    },
  );
  vi.unstubAllGlobals();
  expect(host.textContent).toContain('2');
  expect(report.mock.calls[0]![0].message).toContain('broken');
  expect(warn).toHaveBeenCalledTimes(report.mock.calls.length);
});

it('no log or crash report holds what a failed request was sent with', () => {
  const config = { method: 'GET', url: '/api/x/?t=secret', headers: { Authorization: 'secret' } };
  const answer = { status: 500, data: 'secret', config };
  // As the zone reports a promise that nobody caught.
  const uncaught = Object.assign(new Error(JSON.stringify(answer)), { rejection: answer });
  const broken = new Error('broken');
  const told = [answer, uncaught, broken].map(loggable);
  expect(told).toEqual(['GET /api/x/ 500', 'GET /api/x/ 500', broken]);
});
