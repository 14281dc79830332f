/*
 * Sets up a game in which visitors type in codes for points. `game` gives the records, and
 * `gameData` gives what stands beside them: the codes, whose completed challenges the records are,
 * and the players' scores. The two are tied together only by ids, so a challenge added to one
 * needs its code in the other.
 */
import type { GameData } from '../../event-data';
import {
  attempt,
  challenge,
  challengeModule,
  completedChallenge,
  orderedByHand,
} from '../../records';
import type { Records } from '../assemble';
import { names } from '../names';
import type { Times } from '../times';
import { ANN, TOM, scoreOf } from './people';

/**
 * Both functions use these two challenge ids.
 */
const SOLVED = 2;
const THREE_TRIES = 5;

export function game({ at }: Times): Partial<Records> {
  // The set covers the special cases: challenge 4 is hidden, 5 allows three attempts and 6 is
  // closed. The second completed challenge belongs to no challenge and brings its own 5 points.
  return {
    challengeModule: [
      challengeModule({
        module: 35,
        challenges: [3, 1, THREE_TRIES, SOLVED, 4, 6],
        challenge_ordering: orderedByHand(),
        presenter_blurb: `<p>Six codes are hidden in the building. Find them, type them in, collect points.</p>
          <p>The best three win a cargo bike for a weekend. So do the worst three.</p>`,
      }),
    ],
    challenge: [
      challenge({
        id: 1,
        title: 'The oldest kerb',
        description:
          '<p>One kerbstone in the yard is 200 years old. A word is carved under it.</p>',
      }),
      challenge({
        id: SOLVED,
        title: 'Good morning',
        description: '<p>Ask at the registration desk for the word of the day.</p>',
      }),
      challenge({
        id: 3,
        title: 'Model railway',
        description: '<p>Which station does the little red train never stop at?</p>',
        image: '/img/model-railway.png',
        points_awarded: 20,
      }),
      challenge({
        id: 4,
        title: 'For the crew',
        description: '<p>Where does the lantern key hang?</p>',
        hidden: true,
      }),
      challenge({
        id: THREE_TRIES,
        title: 'The quiet room',
        description: '<p>A number is whispered there. You may guess three times.</p>',
        points_awarded: 30,
        attempts_limit: 3,
      }),
      challenge({
        id: 6,
        title: 'Early bird',
        description: '<p>Was open until yesterday at ten.</p>',
        closed: true,
      }),
    ],
    attempt: [attempt({ id: 1, challenge: SOLVED }), attempt({ id: 2, challenge: THREE_TRIES })],
    completedChallenge: [
      completedChallenge({ id: 1, challenge: SOLVED, date_created: at(-1, '09:12') }),
      completedChallenge({
        id: 2,
        challenge: null,
        date_created: at(-1, '16:40'),
        points_scored: 5,
      }),
    ],
  };
}

export function gameData({ at }: Times): GameData {
  // Person ids are places in `names` plus one. Tom is left out, so he has no entry among the
  // players.
  const players = names.map((_, index) => index + 1).filter((person) => person !== TOM);
  // `completedBy` is keyed by the id of the completed record, not of the challenge. The code of
  // challenge 4 follows from the crew handbook in `help.ts`, so both texts must change together.
  return {
    codes: new Map([
      [1, 'granite'],
      [SOLVED, 'welcome'],
      [3, 'mill halt'],
      [4, 'third door'],
      [THREE_TRIES, '42'],
      [6, 'worm'],
    ]),
    completedBy: new Map([
      [1, ANN],
      [2, ANN],
    ]),
    players: players.map((person) => ({
      person,
      score: scoreOf(person),
      lastCorrectAnswer: at(-1, `${9 + (person % 9)}:${10 + (person % 50)}`),
    })),
  };
}
