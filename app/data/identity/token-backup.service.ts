import { inject, Injectable } from '@angular/core';
import { outsidePage } from '@app/kit';
import { isNative, native, type NativeFile } from '../device/native';
import { inTime } from '../loading/wait';
import { IoService } from '../storage/io.service';
import { AUTH_TOKEN } from './auth-token.service';
import { loginDeleted$ } from './login-record';

export const BACKUP_INTERVAL = 5000;
/** How long a start waits for the file. */
const PATIENCE = 3000;
export const BACKUP_FILENAME = 'backuptoken.json';

/** iOS may empty a web view's storage: a file keeps the login, so that nobody is signed out by that. */
@Injectable({ providedIn: 'root' })
export class TokenBackupService {
  private readonly io = inject(IoService);
  private opening?: Promise<void>;
  private written: Promise<unknown> = Promise.resolve();

  canBackup(): boolean {
    return isNative() && native().device?.platform === 'iOS';
  }

  /** A login that is still stored is newer than the file. */
  async load(): Promise<void> {
    console.info('[Backup] load');
    if (localStorage.getItem(AUTH_TOKEN)) return;
    const text = await this.io.readFile(await this.io.requestFile(BACKUP_FILENAME));
    // Somebody may have signed in while the phone took its time.
    if (text && !localStorage.getItem(AUTH_TOKEN)) localStorage.setItem(AUTH_TOKEN, text);
  }

  save(): Promise<void> {
    this.opening ??= this.write();
    return this.opening;
  }

  /** Gives a function that stops it. */
  saveOnInterval(): () => void {
    const save = () => void this.save().catch(logFailure);
    const timer = outsidePage(() => setInterval(save, BACKUP_INTERVAL));
    // A phone that is closed right after signing out must not come back signed in.
    const signOuts = loginDeleted$.subscribe(save);
    return () => {
      clearInterval(timer);
      signOuts.unsubscribe();
    };
  }

  private async write(): Promise<void> {
    console.info('[Backup] save');
    const file = await this.open();
    // Read only now: this also serves a save that was asked for while the file was opened.
    const writing = this.io.writeFile(file, localStorage.getItem(AUTH_TOKEN) ?? '');
    this.written = writing.catch(() => undefined);
    await writing;
  }

  private async open(): Promise<NativeFile> {
    try {
      await this.written;
      return await this.io.requestFile(BACKUP_FILENAME);
    } finally {
      this.opening = undefined;
    }
  }
}

/** For the page's start, before anything reads the login. It never fails, nor keeps the page waiting for long. */
export async function restoreLoginFromBackup(): Promise<void> {
  const backup = inject(TokenBackupService);
  if (!backup.canBackup()) return;
  // Saved only then: until it is read, the file may hold the only login there is.
  const loading = backup.load().catch(logFailure);
  await inTime(
    loading.then(() => void backup.saveOnInterval()),
    PATIENCE,
  );
}

function logFailure(): void {
  console.warn('[Backup] failed');
}
