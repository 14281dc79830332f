/*
 * Builds the question-and-answer part of the demo event: one module, its four boards, the
 * questions on them and the votes those questions have drawn. The questions are put together
 * first, a long generated run for the keynote and a few written out by hand, and the votes are
 * then derived from the finished records, so that a count and its voters stay in step. The helpers
 * and the keynote texts at the bottom are `const`, so `questions` can only be called once the
 * module has finished loading.
 */
import type { QuestionRecord } from '@app/features/interaction/questions/questions.models';
import { board, qandaModule, question, vote } from '../../records';
import type { Records } from '../assemble';
import { crowd, nameOf } from '../participants';
import type { Times } from '../times';
import { ANN, BEN } from './people';
import { KEYNOTE } from './programme';

/**
 * Board ids. Each is used for the board itself, in the module's list and by the board's questions.
 * The session a board names has to carry the same id in its `qanda` field; events.spec.ts compares
 * the two, so a number changed here must change there as well.
 */
const KEYNOTE_BOARD = 12;
/**
 * Of the four questions on this board, 103 and 104 have `is_visible: false`, so the moderated
 * board holds both visible and hidden ones.
 */
const MODERATED = 13;
/**
 * The board has `questions_limit: 1`, so a further question here needs an asker who has none on it
 * yet.
 */
const MEMBERS = 14;
/**
 * Voting is off on this board, and its questions give no `num_votes`. A count added to one of them
 * would still produce votes, because these are derived from the question without a look at its
 * board.
 */
const BY_DATE = 15;

/**
 * `qandas` lists the boards in another order than their ids, 12, 14, 13, 15, while the `board`
 * records below stand in an order of their own.
 */
export function questions(times: Times): Partial<Records> {
  // Both sources share one range of ids. The sixty keynote texts take 1 to 60 and the others begin
  // at 101, so the keynote list can grow to a hundred before ids collide.
  const asked = [
    ...keynote.map((text, index) => keynoteQuestion(text, index, times)),
    ...others(times),
  ];
  // Reads `num_votes` from the built record, not from the arguments, so a question that leaves it
  // out counts with whatever `question` filled in. The question's id goes to `crowd` as second
  // argument. The tests expect exactly `num_votes` votes for each question.
  const votes = asked.flatMap(({ id, num_votes }) =>
    crowd(num_votes, id).map((person) => ({ question: id, person })),
  );
  // Votes are numbered across all questions by their place in the flat list. Question 1 has no
  // votes and question 2 has 11, so question 2 holds votes 1 to 11 and question 3, with 22, holds
  // 12 to 33. A changed count shifts the ids of all later votes.
  return {
    qandaModule: [
      qandaModule({
        module: 31,
        display: 'specific',
        qandas: [KEYNOTE_BOARD, MEMBERS, MODERATED, BY_DATE],
      }),
    ],
    board: [
      board({ id: KEYNOTE_BOARD, name: 'The fifteen-year street', session: KEYNOTE }),
      board({
        id: MODERATED,
        name: 'Traffic lights that wait for you',
        session: 112,
        is_moderated: true,
      }),
      board({
        id: MEMBERS,
        name: 'School streets: one question each',
        session: 117,
        login_required: true,
        questions_limit: 1,
      }),
      board({
        id: BY_DATE,
        name: 'Doors I could not open',
        session: 116,
        display_order: 'date',
        display_names: false,
        display_company_name: false,
        display_vote_count: false,
        voting_enabled: false,
      }),
    ],
    question: asked,
    vote: votes.map((given, index) => vote({ id: index + 1, ...given })),
  };
}

/** Every fifth comes from a visitor; what is old is answered, and some are set aside or pinned. */
function keynoteQuestion(text: string, index: number, { ago }: Times): QuestionRecord {
  // Indexes 4, 9, 14 and so on become visitors. For the others, `crowd` is asked for one person
  // and the first of the list is taken.
  const asker = index % 5 === 4 ? visitor(index) : askedBy(crowd(1, index)[0]);
  // Everything follows from the index, so the same text in the same place gets the same record
  // apart from its time. Votes stay between 0 and 28: index 3 gives 33 % 29 = 4. Index 7, which is
  // question 8, is the pinned one, with 77 % 29 = 19 votes. Indexes 16, 33 and 50 are archived.
  return question({
    id: index + 1,
    qanda: KEYNOTE_BOARD,
    text,
    ...asker,
    num_votes: (index * 11) % 29,
    created: ago(12 + index * 3),
    answered: index % 9 === 2,
    archived: index % 17 === 16,
    pinned: index === 7,
    order: index + 1,
  });
}

/**
 * The questions for the three smaller boards. Their ids go by board: 101 onwards for the moderated
 * one, 111 for the members, 121 for the one sorted by date.
 */
function others({ ago }: Times): QuestionRecord[] {
  return [
    question({
      id: 101,
      qanda: MODERATED,
      text: 'What happens at three in the morning, when nobody waits on either side?',
      ...askedBy(24),
      num_votes: 6,
      created: ago(50),
    }),
    question({
      id: 102,
      qanda: MODERATED,
      text: 'Do the lights see somebody who sits in a wheelchair?',
      ...askedBy(18),
      num_votes: 9,
      created: ago(41),
    }),
    question({
      id: 103,
      qanda: MODERATED,
      text: 'Can I have one of these in my kitchen?',
      ...askedBy(98),
      created: ago(20),
      is_visible: false,
    }),
    question({
      id: 104,
      qanda: MODERATED,
      text: 'Who is to blame when it waits for a pigeon?',
      ...askedBy(ANN),
      created: ago(8),
      is_visible: false,
    }),
    question({
      id: 111,
      qanda: MEMBERS,
      text: 'Which of the forty-two did you have to reopen, and what went wrong there?',
      ...askedBy(82),
      num_votes: 14,
      created: ago(90),
    }),
    question({
      id: 112,
      qanda: MEMBERS,
      text: 'How do you reach the parents who never come to meetings?',
      ...askedBy(BEN),
      num_votes: 11,
      created: ago(35),
    }),
    question({
      id: 121,
      qanda: BY_DATE,
      text: 'Did any of the twelve architects write back?',
      ...askedBy(34),
      created: ago(75),
    }),
    question({
      id: 122,
      qanda: BY_DATE,
      text: 'Is a heavy door ever right?',
      ...visitor(122),
      created: ago(30),
    }),
  ];
}

/**
 * Takes the name from `nameOf`, so the name shown with a question belongs to the same person as
 * the id.
 */
const askedBy = (person: number) => ({ asked_by: person, display_name: nameOf(person) });

/**
 * Pads the number to the twelve digits of a UUID's last group: 122 ends in `000000000122`. Two
 * questions with the same number would share one visitor; the keynote passes its index, at most 59
 * now, so 122 stays apart.
 */
const visitor = (number: number) => ({
  asked_by: null,
  anonymous_id: `00000000-0000-4000-8000-${String(number).padStart(12, '0')}`,
  display_name: 'Anonymous',
});

/**
 * The position of a text decides its id, votes, age and flags. Append new texts at the end; one
 * put in the middle renumbers all that follow and moves the pin to another question.
 */
const keynote = [
  'Who pays when the water company is late and everybody else has waited for it?',
  'Why does the bench face the bakery?',
  'Did shops lose customers while the street was closed?',
  'What would you do differently in the first year?',
  'Is fifteen years not simply too long?',
  'How many parking spaces went, and who counted them?',
  'Can a small council do this with two planners?',
  'Will the slides be shared?',
  'What did the first drawing get wrong?',
  'How do you keep one plan through four elections?',
  'Which tree did you choose, and would you choose it again?',
  'Who waters the trees in August?',
  'Did rents go up once the street was pretty?',
  'How did the fire brigade take it?',
  'Are the cobbles as bad for wheelchairs as they look in the photograph?',
  'What was the angriest letter you got?',
  'Could the neighbours say no?',
  'Where do the delivery vans stop now?',
  'How deep do you have to dig for the roots?',
  'Did you ask the children? What did they say?',
  'What is under the street that nobody had on a map?',
  'Is there a street where this would not work?',
  'How much noisier was it, and for how many nights?',
  'Do buses still run through Tallow Lane?',
  'What did the cheapest metre cost, and the dearest?',
  'Who sweeps the leaves out of the rain garden?',
  'Did anybody measure the air before and after?',
  'How did you choose the neighbours on the panel?',
  'Can we visit the street this afternoon?',
  'Why no cycle track on the north side?',
  'What happens to the plan when you retire?',
  'Does the power company still talk to you?',
  'How do blind people find the crossing without a kerb?',
  'Was the contractor paid by the metre or by the year?',
  'How do you stop people from parking on the pavement?',
  'What did you throw away that you now miss?',
  'Is the old tram rail still down there?',
  'Did the market move, and did it come back?',
  'Which meeting nearly ended the project?',
  'Could a village copy this with one digger and a vicar?',
  'How do you tell a good compromise from a tired one?',
  'What does the street look like at night?',
  'Who decided on the colour of the lamp posts?',
  'Do you have a version of the plan that fits on one page?',
  'How often did the bakery run out of bread on building days?',
  'Is the rain garden safe for toddlers?',
  'How long until the next dig?',
  'What do the insurers say about trees near cellars?',
  'Did traffic move to the next street?',
  'How did you count people who only pass through?',
  'What was the smallest change with the largest effect?',
  'Would you let your own street be next?',
  'How many of the first neighbours still live there?',
  'Why is there no fountain? There is always a fountain.',
  'What is the one number that convinced the council?',
  'Do you keep a list of promises, and who ticks it off?',
  'How did you handle the house that would not sell its corner?',
  'Which tool did you use for the shared calendar?',
  'Can students look at the raw data?',
  'What will you do with the next fifteen years?',
];
