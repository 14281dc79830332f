import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { AblyMessagingService } from '@app/data/realtime/ably-messaging.service';
import { messagesMissed$ } from '@app/data/realtime/missed-messages';
import { messagesFrom } from '@app/testing/messages';
import { challengeModule } from '@demo/records';
import { GamificationApiService } from './challenges-api.service';
import { GamificationService } from './leaderboard.service';

it('the leaderboard is read again when its own game changes, also after a lost answer', async () => {
  vi.spyOn(Math, 'random').mockReturnValue(0);
  const messages = new Subject<{ name: string; data: string }>();
  const left$ = new Subject<void>();
  const player = (score: number) => ({ score, person_inline: { id: 1 } });
  const getLeaderboard = vi.fn(() => of({ next: null, results: [player(0)] }));
  TestBed.configureTestingModule({
    providers: [
      { provide: AblyMessagingService, useValue: messagesFrom(messages) },
      { provide: GamificationApiService, useValue: { getLeaderboard } },
    ],
  });
  const game = TestBed.inject(GamificationService);
  await game.initialiseLeaderboard('demo', 35, left$);

  let score = 0;
  async function isReadAfter(tell: () => void): Promise<boolean> {
    const results = [player(++score)];
    getLeaderboard.mockReturnValue(of({ next: null, results }));
    tell();
    await new Promise((resolve) => setTimeout(resolve));
    return game.leaderboard$.value![0]!.score === score;
  }
  const say = (action: string, fields = {}) => {
    const data = JSON.stringify({ ...challengeModule({ module: 35 }), ...fields });
    return () => messages.next({ name: `challengemodule.${action}`, data });
  };

  expect(await isReadAfter(say('update'))).toBe(true);
  expect(await isReadAfter(say('create'))).toBe(false);
  expect(await isReadAfter(say('update', { module: 36 }))).toBe(false);
  expect(await isReadAfter(say('update', { app: 'other' }))).toBe(false);
  getLeaderboard.mockReturnValueOnce(throwError(() => new Error('lost')));
  expect(await isReadAfter(say('update'))).toBe(false);
  expect(await isReadAfter(say('update'))).toBe(true);
  expect(await isReadAfter(() => messagesMissed$.next('demo'))).toBe(true);
  left$.next();
  expect(await isReadAfter(say('update'))).toBe(false);
});
