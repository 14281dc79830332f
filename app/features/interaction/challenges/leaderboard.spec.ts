import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import { messagesFrom } from '@app/testing/messages';
import { challengeModule } from '@demo/records';
import { GamificationApiService } from './challenges-api.service';
import { GamificationService } from './leaderboard.service';

describe('the leaderboard', () => {
  const messages = new Subject<{ name: string; data: string }>();
  const left$ = new Subject<void>();
  const player = (score: number) => ({ score, person_inline: { id: 1 } });
  const getLeaderboard = vi.fn(() => of({ next: null, results: [player(0)] }));
  const say = (action: string, fields = {}) => {
    const data = JSON.stringify({ ...challengeModule({ module: 35 }), ...fields });
    return () => messages.next({ name: `challengemodule.${action}`, data });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    getLeaderboard.mockClear();
    TestBed.configureTestingModule({
      providers: [
        { provide: AblyMessagingService, useValue: messagesFrom(messages) },
        { provide: GamificationApiService, useValue: { getLeaderboard } },
      ],
    });
  });
  afterEach(() => void vi.useRealTimers());

  it('is read again when its own game changes, also after a lost answer', async () => {
    const game = TestBed.inject(GamificationService);
    await game.initialiseLeaderboard('demo', 35, left$);
    let score = 0;
    async function isReadAfter(tell: () => void, seconds = 5): Promise<boolean> {
      const results = [player(++score)];
      getLeaderboard.mockReturnValue(of({ next: null, results }));
      tell();
      await vi.advanceTimersByTimeAsync(seconds * 1000);
      return game.leaderboard$.value![0]!.score === score;
    }
    expect(await isReadAfter(say('update'))).toBe(true);
    expect(await isReadAfter(say('create'))).toBe(false);
    expect(await isReadAfter(say('update', { module: 36 }))).toBe(false);
    expect(await isReadAfter(say('update', { app: 'other' }))).toBe(false);
    getLeaderboard.mockReturnValueOnce(throwError(() => new Error('lost')));
    expect(await isReadAfter(say('update'))).toBe(false);
    expect(await isReadAfter(() => undefined, 15)).toBe(true);
    expect(await isReadAfter(() => messagesMissed$.next('demo'), 0)).toBe(true);
    left$.next();
    expect(await isReadAfter(say('update'))).toBe(false);
  });

  it('is read once by each phone in a hall, and not by all at once', async () => {
    for (let phone = 0; phone < 100; phone++) {
      const game = TestBed.runInInjectionContext(() => new GamificationService());
      void game.initialiseLeaderboard('demo', 35, left$);
    }
    getLeaderboard.mockClear();
    for (let solved = 0; solved < 3; solved++) say('update')();
    const read: number[] = [];
    for (let second = 0; second < 5; second++) {
      await vi.advanceTimersByTimeAsync(1000);
      read.push(getLeaderboard.mock.calls.splice(0).length);
    }
    expect(read.reduce((sum, count) => sum + count)).toBe(100);
    expect(Math.max(...read)).toBeLessThan(50);
    left$.next();
  });
});
