import { of } from 'rxjs';
import { forgetAnswers } from '@app/data/loading/throttle';
import { inject } from '@app/kit';
import { eventLayer } from '@app/testing/event-layer';
import { attempt, challenge, challengeModule, completedChallenge } from '@demo/records';
import './challenges-fetcher.service';
import {
  $txChallenge,
  $txChallengeAttempt,
  $txChallengeModule,
  $txCompletedChallenges,
  type LeaderboardEntry,
} from './challenges.models';
import './challenges.routes';
import './screens';

const ANN = { id: 5, user: 'ann' };
const CODE = 'POST apps/demo/challenges/5/code/';
const GAME = `<tx-app><tx-module record="{ id: 35 }"><tx-gamification-module></tx-gamification-module>
  </tx-module></tx-app>`;

const go = vi.fn();
const back = vi.fn();
const restore = vi.fn();
const toast = vi.fn();

beforeEach(() => [go, back, restore, toast].forEach((fake) => fake.mockReset()));

const PROGRESS = { score: 40, rank: 3 };

function play({
  answers = {},
  user = ANN as typeof ANN | null,
  players = [] as object[],
  progress = PROGRESS as typeof PROGRESS | null,
} = {}) {
  const rows$ = { value: players };
  const layer = eventLayer({
    answers,
    fakes: {
      $state: { go, current: { name: 'app.challenge' } } as never,
      $txAnonToken: { getToken: () => 'visitor' },
      $txDialog: {},
      $txNavigation: { stamp: vi.fn(), back, restore, getData: () => undefined },
      $txToast: { success: toast, error: () => undefined } as never,
      $transitions: { onSuccess: () => () => undefined } as never,
      gamificationApiService: { getMyProgress: () => of(progress) },
      gamificationService: {
        initialiseLeaderboard: () => Promise.resolve(),
        leaderboard$: rows$ as never,
        players: { more$: of(false), loading$: of(false) } as never,
      },
      LoginRoutes: { LOGIN: 'app.login' } as never,
    },
    me: () => user,
    params: { id: '35', challengeId: '5' },
  });
  const cache = layer.run(() => ({
    attempts: inject($txChallengeAttempt).cache,
    challenges: inject($txChallenge).cache,
    completed: inject($txCompletedChallenges).cache,
    settings: inject($txChallengeModule).cache,
  }));
  return { ...layer, ...cache };
}

describe('the challenges of a game', () => {
  function open(order_by: 'custom' | 'field', user: typeof ANN | null) {
    const { challenges, completed, settings, ...layer } = play({ user });
    settings.push(
      challengeModule({ challenges: [3, 1, 3, 9], challenge_ordering: { order_by, fields: [] } }),
    );
    challenges.push([1, 2, 3, 4].map((id) => challenge({ id, hidden: id === 4 })));
    completed.push([
      completedChallenge({ id: 1, challenge: 1 }),
      completedChallenge({ id: 2, challenge: null }),
      completedChallenge({ id: 3, challenge: 2, person: 6 }),
    ]);
    const { element } = layer.render(GAME);
    const game = element.find('tx-gamification-module').controller('txGamificationModule');
    const ids = (list: { id: number }[]) => list.map(({ id }) => id);
    return {
      completed: ids(game.getCompletedChallenges()),
      incomplete: ids(game.getIncompleteChallenges()),
      status: game.getGamesStatus(),
    };
  }

  it.each<['custom' | 'field', typeof ANN | null, object]>([
    ['custom', ANN, { completed: [1], incomplete: [3], status: '1/2' }],
    ['field', ANN, { completed: [1], incomplete: [2, 3], status: '1/3' }],
    ['field', null, { completed: [], incomplete: [1, 2, 3], status: '0/3' }],
  ])('in the order "%s" count what %j has completed', (order, user, expected) => {
    expect(open(order, user)).toEqual(expected);
  });
});

it.each([
  [PROGRESS, 40],
  [null, 0],
])('a game whose server answers %j for the progress shows %i points', async (progress, points) => {
  const user = { ...ANN, first_name: 'Ann', last_name: null };
  const { render, settings, settle } = play({ progress, user });
  settings.push(challengeModule());
  const { element } = render(GAME);
  await settle();
  const header = element
    .find('tx-gamification-module-header')
    .controller('txGamificationModuleHeader');
  expect([header.getUserPoints(), header.getUserFullName()]).toEqual([points, 'Ann']);
});

it.each([
  ['was solved before is told to be done', [], false, ['Mill Halt: Complete'], 0],
  ['is right leads to what came of it', [completedChallenge()], false, [], 1],
  ['is right leads nobody who has gone elsewhere', [completedChallenge()], true, [], 0],
])('a code that %s', async (_what, answer, isLeft, toasts, screens) => {
  const { settings, ...layer } = play({
    answers: { 'apps/demo/modules/35/challenge/try-code/': answer },
  });
  settings.push(challengeModule());
  const { element, scope } = layer.render(GAME);
  const game = element.find('tx-gamification-module').controller('txGamificationModule');
  const judged = game.submitAnswerForAll({ code: 'Mill Halt' });
  if (isLeft) scope.$destroy();
  expect(await judged).toBe(true);
  expect([toast.mock.calls.flat(), go.mock.calls.length]).toEqual([toasts, screens]);
});

describe('the players', () => {
  it('stand by their points, then by who had them first', () => {
    const entry = (id: number, score: number, time?: string): LeaderboardEntry => ({
      score,
      last_correct_answer_time: time!,
      person_inline: { id, first_name: `P${id} `, last_name: '', app_picture: null },
    });
    const { host, texts } = play().render(
      '<tx-gamification-leaderboard-list-beta leaderboard="all"></tx-gamification-leaderboard-list-beta>',
      {
        all: [
          entry(1, 40),
          entry(2, 40, '2027-05-05T10:00:00Z'),
          entry(5, 40, '2027-05-05T09:30:00Z'),
          entry(4, 50, '2027-05-05T11:00:00Z'),
          { score: 1, person_inline: null },
        ],
      },
    );
    expect(texts('strong')).toEqual(['P4', 'P5', 'P2', 'P1']);
    expect(texts('.position')).toEqual(['1', '2', '3', '4', '5']);
    expect(host.querySelector('tx-icon[name=star]')!.closest('li')!.textContent).toContain('P5');
  });
});

describe('an answer', () => {
  function open(answer: unknown) {
    const game = play({ answers: { [CODE.replace('POST ', '')]: answer } });
    game.challenges.push(challenge({ attempts_limit: 3 }));
    const { host, element, scope } = game.render(
      '<tx-app><tx-challenge challenge-id="5"></tx-challenge></tx-app>',
    );
    return { ...game, host, scope, page: element.find('tx-challenge').controller('txChallenge') };
  }

  it('is sent once, in small letters, and its outcome takes the place of the page', async () => {
    const answered = () => (attempts.push(attempt({ id: 2 })), completedChallenge());
    const { attempts, bodyOf, completed, page, sent } = open(Promise.resolve().then(answered));
    attempts.push(attempt({ id: 1 }));
    await Promise.all([page.onSubmit('  ABC 9 '), page.onSubmit('abc')]);
    expect(sent.filter((path) => path === CODE)).toHaveLength(1);
    expect(bodyOf(CODE.replace('POST ', ''))).toMatchObject({ code: 'abc 9', noToast: true });
    expect(completed.single(70)?.points_scored).toBe(10);
    expect(go).toHaveBeenCalledExactlyOnceWith(
      'app.challenge-response',
      { challengeId: 5, response: expect.objectContaining({ id: 70 }), attempts: 2 },
      { location: 'replace' },
    );
    expect(page.isCompleted()).toBe(true);
  });

  it('leads nobody away who has gone elsewhere', async () => {
    const { completed, page, scope } = open(completedChallenge());
    const answering = page.onSubmit('abc');
    scope.$destroy();
    await answering;
    expect([completed.query().length, go.mock.calls]).toEqual([1, []]);
  });

  it('that nobody seems to have judged may have counted all the same: the lists tell', async () => {
    const { page, sent, settle } = open(503);
    const countAsked = () => sent.filter((path) => path.includes('completed-challenges')).length;
    await settle();
    const before = countAsked();
    forgetAnswers();
    expect(await page.onSubmit('abc')).toBe(false);
    await settle();
    expect(countAsked()).toBe(before + 1);
  });

  it('is no longer asked for when all attempts are used up', () => {
    const { attempts, check, host } = open(422);
    expect(host.querySelector('input[name=answer]')).not.toBeNull();
    attempts.push([1, 2, 3].map((id) => attempt({ id })));
    check();
    expect(host.querySelector('input')).toBeNull();
    expect(host.textContent).toContain('You have no more attempts left');
  });
});

describe('what came of an answer', () => {
  function show(
    response: object | undefined,
    given: { limit?: number; id?: number; attempts?: number } = {},
  ) {
    vi.useFakeTimers();
    const { challenges, render } = play();
    challenges.push(challenge({ attempts_limit: given.limit ?? 0 }));
    const page = render(
      `<tx-app><tx-challenge-response response="response" challenge-id="id" attempts="attempts">
        </tx-challenge-response></tx-app>`,
      { response, id: 'id' in given ? given.id : 5, attempts: given.attempts ?? 3 },
    );
    vi.advanceTimersByTime(3000);
    vi.useRealTimers();
    return page;
  }

  it.each([
    [completedChallenge(), {}, 'Congratulations!', true],
    [{ status: 422, data: {} }, { limit: 3 }, 'Try again', true],
    [{ status: 422, data: {} }, { limit: 3, attempts: 2 }, 'Try again', false],
    [{ status: 422, data: { last_attempt: true } }, { limit: 3 }, 'Attempt Limit Exceeded', true],
    [{ status: 422, data: { last_attempt: true } }, {}, 'Try again', false],
    [{ status: 403 }, {}, 'Attempt Limit Exceeded', false],
    [{ status: 403 }, { limit: 3 }, 'Attempt Limit Exceeded', true],
    [{ status: 401 }, {}, 'Unauthorised', false],
    [{ status: 500 }, {}, 'Error', false],
    [{ status: -1 }, {}, 'Error', false],
  ])('%j, %j: "%s"', (response, given, title, leads) => {
    expect(show(response, given).texts('h1')).toEqual([title]);
    expect(back).toHaveBeenCalledTimes(leads ? 1 : 0);
  });

  it('is refused with the reason that the server gives', () => {
    const refused = { status: 400, data: { detail: 'This challenge is closed.' } };
    expect(show(refused).host.textContent).toContain('This challenge is closed.');
  });

  it('is gone after a reload, and leads back at once', () => {
    show(undefined, { id: undefined });
    expect(back).toHaveBeenCalledExactlyOnceWith({ location: 'replace' });
  });

  it('leads to the same challenge again, or to the game', () => {
    const again = (data: object) => {
      const { host } = show({ status: 422, data: {}, config: { data } });
      host.querySelector<HTMLElement>('.actions button')!.click();
    };
    again({ id: 5 });
    expect(go).toHaveBeenCalledWith('app.challenge', { challengeId: 5 }, { location: 'replace' });
    again({ code: 'x' });
    expect(restore).toHaveBeenCalledOnce();
  });
});
