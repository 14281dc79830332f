import { TestBed } from '@angular/core/testing';
import { IoService } from '../storage/io.service';
import { loginDeleted$ } from './login-record';
import { restoreLoginFromBackup, TokenBackupService } from './token-backup.service';

describe('the backup of the login', () => {
  let file: string;
  let fails: boolean;
  const io = {
    requestFile: () => (fails ? Promise.reject(new Error('no file')) : Promise.resolve({})),
    readFile: () => Promise.resolve(file),
    writeFile: (_entry: unknown, text: string) => Promise.resolve(void (file = text)),
  };

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'info').mockImplementation(() => undefined);
    vi.spyOn(console, 'warn').mockImplementation(() => undefined);
    vi.stubGlobal('cordova', {});
    vi.stubGlobal('device', { platform: 'iOS' });
    localStorage.clear();
    file = '';
    fails = false;
    TestBed.configureTestingModule({ providers: [{ provide: IoService, useValue: io }] });
  });
  afterEach(() => {
    vi.useRealTimers();
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  const start = () => TestBed.runInInjectionContext(restoreLoginFromBackup);

  it.each([
    { stored: null, backup: 'saved', then: 'saved' },
    { stored: 'newer', backup: 'saved', then: 'newer' },
    { stored: null, backup: '', then: null },
    { stored: 'newer', backup: '', then: 'newer' },
  ])('restores only what is missing: $stored, $backup', async ({ stored, backup, then }) => {
    if (stored) localStorage.setItem('tx-token', stored);
    file = backup;
    await start();
    expect(localStorage.getItem('tx-token')).toBe(then);
  });

  it('saves every 5 s, and at once when the attendee signs out', async () => {
    await start();
    localStorage.setItem('tx-token', 'login');
    await vi.advanceTimersByTimeAsync(5000);
    expect(file).toBe('login');
    localStorage.removeItem('tx-token');
    loginDeleted$.next();
    await vi.advanceTimersByTimeAsync(0);
    expect(file).toBe('');
  });

  it('never keeps the page from starting, and tries again', async () => {
    fails = true;
    await start();
    await vi.advanceTimersByTimeAsync(5000);
    fails = false;
    localStorage.setItem('tx-token', 'login');
    await vi.advanceTimersByTimeAsync(5000);
    expect(file).toBe('login');
  });

  it('waits no longer than 3 s for the file, and leaves that as it is until it is read', async () => {
    file = 'saved';
    let answer!: () => void;
    const read = new Promise<void>((resolve) => (answer = resolve));
    vi.spyOn(io, 'readFile').mockReturnValueOnce(read.then(() => file));
    const started = start();
    await vi.advanceTimersByTimeAsync(3000);
    await started;
    await vi.advanceTimersByTimeAsync(5000);
    expect(file).toBe('saved');
    answer();
    await vi.advanceTimersByTimeAsync(5000);
    expect([file, localStorage.getItem('tx-token')]).toEqual(['saved', 'saved']);
  });

  it('is for iOS phone builds only', () => {
    vi.stubGlobal('device', { platform: 'Android' });
    expect(TestBed.inject(TokenBackupService).canBackup()).toBe(false);
  });
});
