import { olderLayer } from '@app/testing/older-layer';
import { deviceStorage } from '../storage/device-storage';
import '../storage/storage.service';
import './anon-token.service';
import './auth-access.service';
import './auth-token.service';
import './passcode-token.service';

describe('who is signed in', () => {
  const layer = olderLayer();
  const token = layer.get('$txAuthToken');
  const user = { id: 1, username: 'ann', valid_email: false };
  beforeEach(() => localStorage.clear());
  afterEach(() => void vi.useRealTimers());

  it('reckons the end of a login on the clock of the device', () => {
    const now = Date.parse('2027-05-05T10:00:00Z');
    vi.useFakeTimers({ now, toFake: ['Date'] });
    const iat = now / 1000 + 100;
    const record = { token: 't', refresh_token: 'r', iat, exp: iat + 3600, user };
    token.setData(token.parseIATOffset(record));
    for (const [time, expired] of [
      ['10:59:29', false],
      ['10:59:30', true],
    ] as const) {
      vi.setSystemTime(`2027-05-05T${time}Z`);
      expect([token.isExpired(), token.isAuthenticated()]).toEqual([expired, true]);
    }
  });

  it('counts an unreadable login as none', () => {
    localStorage.setItem('tx-token', '{"token":');
    expect(token.isAuthenticated()).toBe(false);
    expect(token.isExpired()).toBe(false);
    expect(localStorage.getItem('tx-token')).toBe(null);
  });

  it('has no person for somebody who has signed in in another tab', () => {
    const record = { token: 't', refresh_token: 'r', iat: 0, exp: 0, user };
    token.setData(record).setPerson({ id: 5, app: 'demo' } as never);
    expect([token.getPerson()?.id, token.getKeptPerson('demo')?.id]).toEqual([5, 5]);
    const other = { ...record, user: { ...user, username: 'ben' } };
    localStorage.setItem('tx-token', JSON.stringify(other));
    expect([token.getPerson(), token.getKeptPerson('demo')]).toEqual([undefined, undefined]);
  });

  it('tells what still stands between an attendee and an event', () => {
    const access = layer.get('$txAuthAccess');
    const rules = (privacy: 'public' | 'private', locked = false) => {
      const app = {
        url_name: 'conf',
        privacy,
        toggle_passcode: locked,
        email_validation: locked,
      };
      return [
        access.isLoginRequired(app),
        access.isPasscodeRequired(app),
        access.isEmailValidationRequired(app),
      ];
    };
    expect(rules('public')).toEqual([false, false, false]);
    expect(rules('private', true)).toEqual([true, true, false]);
    token.setData({ token: 't', refresh_token: 'r', iat: 0, exp: 0, user });
    expect(rules('private', true)).toEqual([false, true, true]);
    layer.get('$txPasscodeToken').setPasscode('conf', true);
    expect(localStorage.getItem('passcode-conf')).toBe('{"$$_":true}');
    expect(rules('private', true)).toEqual([false, false, true]);
    expect(access.isLoginRequired(undefined)).toBe(false);
  });

  it('keeps one name for a visitor', () => {
    const anon = layer.get('$txAnonToken');
    const name = anon.generate();
    expect(name).toMatch(/^[\da-f]{8}-[\da-f]{4}-4/);
    expect(deviceStorage.get('anon-token')).toBe(name);
  });
});
