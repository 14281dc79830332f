import type { PersonRecord } from '@app/data/people/people.models';
import type {
  ChallengeRecord,
  CompletedChallengeRecord,
  LeaderboardEntry,
} from '@app/features/interaction/challenges/challenges.models';
import type { Player } from '../event-data';
import type { LiveEvent } from '../live-event';
import { badRequest, forbidden, Refusal } from '../refusal';
import { signedIn, text, type Ask, type Rules, type SignedIn } from '../rules';
import { table } from './lists';

/** The game: codes hidden around the venue give points. */
export const challengeRules: Rules = {
  'POST apps/:app/challenges/:id/code/': signedIn(tryChallenge),
  'POST apps/:app/modules/:module/challenge/try-code/': signedIn(tryModule),

  'GET apps/:app/modules/:module/challenge/person-is-playing/:person/': signedIn(
    ({ event, params }) => ({
      playing: event.data.game.players.some(({ person }) => String(person) === params.person),
    }),
  ),
  'GET apps/:app/modules/:module/challenge/my-progress/': signedIn(({ event, me }) => {
    const { players } = event.data.game;
    const score = players.find(({ person }) => person === me.id)?.score ?? 0;
    return { score, rank: players.filter((player) => player.score > score).length + 1 };
  }),
  'GET apps/:app/modules/:module/challenge/leaderboard/table/': (ask) =>
    table(ask, leaderboard(ask.event)),
};

function tryChallenge({ event, me, params, body }: SignedIn<Ask>): CompletedChallengeRecord {
  const challenge = event.get('challenge', params.id);
  const code = text(body, 'code');
  const left = spendTry(event, me, challenge);
  if (!fits(event, challenge, code)) {
    throw new Refusal(422, left === 0 ? { last_attempt: true } : {});
  }
  return complete(event, me, challenge);
}

/** One code for all challenges of the module: those that it fits are completed. */
function tryModule({ event, me, params, body }: SignedIn<Ask>): CompletedChallengeRecord[] {
  const code = text(body, 'code');
  const fitting = event
    .where('challenge', { module: params.module })
    .filter((challenge) => fits(event, challenge, code));
  if (!fitting.length) throw new Refusal(422);
  const left = fitting.filter((challenge) => !isCompleted(event, me, challenge));
  const open = left.filter((challenge) => !whyNot(event, me, challenge));
  if (left.length && !open.length) throw whyNot(event, me, left[0]);
  return open.map((challenge) => {
    spendTry(event, me, challenge);
    return complete(event, me, challenge);
  });
}

/** How many tries are left after this one. */
function spendTry(event: LiveEvent, me: PersonRecord, challenge: ChallengeRecord): number {
  const refusal = whyNot(event, me, challenge);
  if (refusal) throw refusal;
  event.add('attempt', { person: me.id, challenge: challenge.id });
  return triesLeft(event, me, challenge);
}

function whyNot(
  event: LiveEvent,
  me: PersonRecord,
  challenge: ChallengeRecord,
): Refusal | undefined {
  if (challenge.closed) return badRequest('This challenge is closed.');
  if (isCompleted(event, me, challenge)) return badRequest('You have completed this challenge.');
  return triesLeft(event, me, challenge) > 0 ? undefined : forbidden('You have no attempts left.');
}

function triesLeft(event: LiveEvent, me: PersonRecord, challenge: ChallengeRecord): number {
  const spent = event.where('attempt', { person: me.id, challenge: challenge.id }).length;
  return (challenge.attempts_limit || Infinity) - spent;
}

function isCompleted(event: LiveEvent, me: PersonRecord, { id }: ChallengeRecord): boolean {
  const { completedBy } = event.data.game;
  return event.where('completedChallenge', { challenge: id }).some((each) => {
    return completedBy.get(each.id) === me.id;
  });
}

function fits(event: LiveEvent, { id }: ChallengeRecord, code: string): boolean {
  const bare = (text = '') => text.trim().toLowerCase();
  return bare(event.data.game.codes.get(id)) === bare(code);
}

function complete(
  event: LiveEvent,
  me: PersonRecord,
  { id, module, points_awarded }: ChallengeRecord,
): CompletedChallengeRecord {
  const date_created = new Date().toISOString();
  const { game } = event.data;
  const completed = event.add('completedChallenge', {
    challenge: id,
    date_created,
    points_scored: points_awarded,
  });
  game.completedBy.set(completed.id, me.id);

  let player = game.players.find(({ person }) => person === me.id);
  if (!player) game.players.push((player = { person: me.id, score: 0, lastCorrectAnswer: '' }));
  player.score += points_awarded;
  player.lastCorrectAnswer = date_created;
  event.change('person', me, { challenge_score: player.score });
  // Has everybody's leaderboard read anew.
  event.publish('challengeModule', 'update', event.get('challengeModule', module));
  return completed;
}

function leaderboard(event: LiveEvent): LeaderboardEntry[] {
  const best = (a: Player, b: Player) =>
    b.score - a.score || a.lastCorrectAnswer.localeCompare(b.lastCorrectAnswer);
  return [...event.data.game.players].sort(best).flatMap(({ person, score, lastCorrectAnswer }) => {
    const found = event.find('person', person);
    if (!found) return [];
    const { id, first_name, last_name, app_picture } = found;
    return {
      score,
      last_correct_answer_time: lastCorrectAnswer,
      person_inline: { id, first_name, last_name, app_picture },
    };
  });
}
