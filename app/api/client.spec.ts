/*
 * Checks which request an API client hands to its request service, with a mock in place of
 * `$http`. One client and one mock serve all tests: first calls that send, then the default
 * headers, then calls that throw before sending. Arguments follow the client's order: path values
 * sorted by placeholder name, then body or query values, then settings.
 */
import { AppsApi } from './apps-api';

const answer = Promise.resolve({ data: null, status: 200 });
const send = vi.fn((_request: object) => answer);
/**
 * The `{id}` in the base path must come out untouched, as only the operation's own path is filled,
 * and its last slash must go, or the URLs would hold two in a row.
 */
const api = new AppsApi(send, undefined, 'https://api.test/{id}/');
api.defaultHeaders['x-tool'] = 'cms';

// Clears the recorded calls but keeps the implementation; without it the checks for one call, or
// none, would count those of earlier tests.
beforeEach(() => send.mockClear());

const defaults = { params: {}, headers: { 'x-tool': 'cms' } };

it.each([
  [
    'path values by name, encoded, and any body that is there',
    () => api.appsUsersNotesUpdate_5('session', 0, 'a/b c', '{id}', false),
    {
      ...defaults,
      method: 'PUT',
      url: 'https://api.test/{id}/apps/a%2Fb%20c/users/%7Bid%7D/notes/0/session/',
      data: false,
    },
  ],
  [
    'the values of the query that are given, null among them',
    () => api.appsMeetingsList('demo', undefined, null, 5),
    {
      ...defaults,
      method: 'GET',
      url: 'https://api.test/{id}/apps/demo/meetings/',
      params: { location: null, occurring_at: 5 },
    },
  ],
  [
    'further settings in place of its own',
    () => api.appsLoginCreate('demo', { data: 'me', headers: { a: 'b' }, timeout: 9 }),
    {
      method: 'POST',
      url: 'https://api.test/{id}/apps/demo/login/',
      data: 'me',
      params: {},
      headers: { a: 'b' },
      timeout: 9,
    },
  ],
])('sends %s', (_what, call, request) => {
  expect(call()).toBe(answer);
  // Strict equality also fails on a key that is present but undefined, so a GET must have no
  // `data` at all.
  expect(send.mock.calls).toStrictEqual([[request]]);
});

// The mock overwrites a header in the request it receives; the client's own defaults must not
// change with it.
it('sends a copy of the default headers', () => {
  send.mockImplementationOnce((request) => {
    Object.assign((request as typeof defaults).headers, { 'x-tool': 'changed' });
    return answer;
  });
  void api.appsList();
  expect(api.defaultHeaders).toEqual({ 'x-tool': 'cms' });
});

const missing = null as unknown as string;

// With two values absent, the error names the first in sorted order. The last row shows that the
// path is filled before absent values are looked for: the lone surrogate fails to encode although
// the id is null as well.
it.each([
  [
    'Required parameter object_id was null or undefined when calling appsUsersNotesDelete_2.',
    () => api.appsUsersNotesDelete_2('session', missing, 'demo', missing),
  ],
  [
    'Required parameter data was null or undefined when calling appsAlertsSetRead.',
    // @ts-expect-error A body has to be given.
    () => api.appsAlertsSetRead(1, 'demo'),
  ],
  [
    '".." cannot be part of an API path.',
    // @ts-expect-error The id comes first, then the event's name.
    () => api.appsImagesDelete('..', 7),
  ],
  ['URI malformed', () => api.appsImagesDelete(missing, '\ud800')],
])('sends nothing: %s', (message, call) => {
  expect(call).toThrow(message);
  expect(send).not.toHaveBeenCalled();
});
