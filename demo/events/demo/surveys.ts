/*
 * Supplies the surveys of the demo event and, as a separate part, a poll that is running live.
 * Records refer to each other by id in layers: a group holds polls and intermissions, a poll has
 * one detail record that fits its type, and a choice detail has its choices. The two exported
 * functions use different ids for every type they both supply, so their records can stand in one
 * event. Intermissions share the numbering of the polls around them.
 */
import {
  action,
  choicePoll,
  intermission,
  livePollGroup,
  livePollingModule,
  observer,
  orderedByHand,
  poll,
  pollChoice,
  pollGroup,
  pollResponse,
  ratingPoll,
  surveyModule,
  textPoll,
} from '../../records';
import type { Records } from '../assemble';
import { crowd } from '../participants';
import type { Times } from '../times';
import { ANN } from './people';

/**
 * Group ids. The module lists them as 9, 4, 10 and is ordered by hand, so that list sets the
 * sequence and not the size of the numbers.
 */
const FEEDBACK = 9;
const CATERING = 4;
/**
 * This group opens with intermission 4, whose `order: 0` puts it ahead of song poll 20 with
 * `order: 2`.
 */
const EVENING = 10;
/**
 * Ties polls 30 to 32 and intermission 3 to the live group; none of the survey polls uses it.
 */
const LIVE = 20;
/**
 * Used in three places that must agree: the module that shows the live poll, the live group
 * itself, and the poll group that supplies its questions.
 */
const LIVE_POLL = 3;

/**
 * Polls 7, 8, 16 and 17 name no group and rely on the default in `poll`. Their orders are 1, 2, 4
 * and 5; the gap at 3 belongs to intermission 2, so a poll inserted there would tie with it.
 */
export function surveys({ ago }: Times): Partial<Records> {
  // Each poll needs a detail record that fits its `poll_type`: rating poll 8 has rating 72, text
  // poll 17 has text 76, and poll 7, which sets no type, has choice 71. The details count through
  // from 71 to 77 over all three kinds. Twelve people answer poll 7 under response ids 2 to 13,
  // since 1 is taken by ANN's; their ages run from 30 to 30 + 11 * 9 = 129, just short of her 130.
  // Observer 2 repeats the text of the choice "The soup" word for word, so change both together.
  return {
    surveyModule: [
      surveyModule({
        id: 32,
        survey_display: 'specific',
        pollgroups: [FEEDBACK, CATERING, EVENING],
        pollgroup_ordering: orderedByHand(),
      }),
    ],
    pollGroup: [
      pollGroup({
        id: FEEDBACK,
        title: 'How is the forum so far?',
        completion_message: '<p><b>Thank you!</b> We read every answer tonight.</p>',
      }),
      pollGroup({
        id: CATERING,
        title: 'What shall we cook tomorrow?',
        login_required: true,
        completion_message: '<p>Noted. The kitchen says thanks.</p>',
      }),
      pollGroup({
        id: EVENING,
        title: 'Your evening',
        completion_message: '<p>See you at the dinner.</p>',
      }),
    ],
    poll: [
      poll({ id: 7, order: 1, title: 'What did you come for? Choose one or two.' }),
      poll({ id: 8, order: 2, title: 'How far along are your own plans?', poll_type: 'rating' }),
      poll({
        id: 16,
        order: 4,
        title: 'How many stars for the coffee?',
        poll_type: 'rating',
        required: false,
      }),
      poll({
        id: 17,
        order: 5,
        title: 'What should we do differently next year?',
        poll_type: 'text',
        required: false,
      }),
      poll({ id: 18, pollgroup: CATERING, title: 'Which soup?' }),
      poll({ id: 19, pollgroup: EVENING, title: 'Are you coming to the dinner?' }),
      poll({
        id: 20,
        pollgroup: EVENING,
        order: 2,
        title: 'A song for the band?',
        poll_type: 'text',
      }),
    ],
    choicePoll: [
      choicePoll({ id: 71, poll: 7, name: 'Reasons', max_choices: 2 }),
      choicePoll({ id: 74, poll: 18, name: 'Soup' }),
      choicePoll({ id: 75, poll: 19, name: 'Dinner' }),
    ],
    pollChoice: [
      ...choices(71, 12, ['The talks', 'The people', 'The exhibition', 'The soup']),
      ...choices(74, 16, ['Squash', 'Beetroot', 'Leek and potato']),
      ...choices(75, 19, ['Yes', 'No', 'Only for the pudding']),
    ],
    ratingPoll: [
      ratingPoll({
        id: 72,
        poll: 8,
        name: 'Progress',
        max_value: 10,
        min_label: 'An idea',
        max_label: 'The digger is here',
      }),
      ratingPoll({
        id: 73,
        poll: 16,
        name: 'Coffee',
        style: 'star',
        min_value: 1,
        min_label: 'Tea, please',
        max_label: 'Another one',
      }),
    ],
    textPoll: [
      textPoll({ id: 76, poll: 17, name: 'Ideas' }),
      textPoll({ id: 77, poll: 20, name: 'Song', max_length: 80 }),
    ],
    intermission: [
      intermission({ id: 2, order: 3, title: '<p>Halfway. Now to the serious part: coffee.</p>' }),
      intermission({
        id: 4,
        pollgroup: EVENING,
        order: 0,
        title: '<h2>Tonight at the mill</h2><p>Two questions, and we can lay the tables.</p>',
      }),
    ],
    pollResponse: [
      pollResponse({ id: 1, poll: 19, person: ANN, created: ago(130) }),
      ...crowd(12, 40).map((person, index) =>
        pollResponse({ id: index + 2, poll: 7, person, created: ago(30 + index * 9) }),
      ),
    ],
    action: [
      action({ id: 41, action: 'OPEN_DIALOG', value: 'A good reason. See you at the next talk!' }),
      action({ id: 42, action: 'OPEN_INFOBOOTH', value: '14' }),
    ],
    observer: [
      observer({ id: 1, value: '8', actions: [41] }),
      observer({ id: 2, event_type: 'CHOICE_POLL_RESPONSE', value: 'The soup', actions: [42] }),
      observer({ id: 3, value: '20', actions: [42] }),
    ],
  };
}

/** The presenter has just put up the first question. */
export function livePoll(): Partial<Records> {
  // `object_id` names the record now on show and `content_type` says which type it is, so the two
  // change together: moving on to the pause would need intermission 3 and its type. Module 82
  // gives no `livepollgroup` and keeps the default. In the group, the pause stands at order 3,
  // between polls 31 and 32.
  return {
    livePollingModule: [
      livePollingModule({ id: 81, module: 33, livepollgroup: LIVE_POLL }),
      livePollingModule({ id: 82, module: 34 }),
    ],
    livePollGroup: [
      livePollGroup({ id: LIVE_POLL, content_type: 'poll', object_id: 30, can_answer: true }),
    ],
    pollGroup: [
      pollGroup({
        id: LIVE,
        title: 'The fifteen-year street, live',
        livepollgroup: LIVE_POLL,
        completion_message: '<p>That was the last question.</p>',
      }),
    ],
    poll: [
      poll({ id: 30, pollgroup: LIVE, title: 'Who should dig first?' }),
      poll({
        id: 31,
        pollgroup: LIVE,
        order: 2,
        title: 'How long would you wait for a better street?',
        poll_type: 'rating',
        single_response_only: true,
      }),
      poll({
        id: 32,
        pollgroup: LIVE,
        order: 4,
        title: 'Describe your own street in three words.',
        poll_type: 'text',
      }),
    ],
    choicePoll: [choicePoll({ id: 81, poll: 30, name: 'Order' })],
    pollChoice: choices(81, 31, [
      'The water company',
      'The power company',
      'The council',
      'Whoever has the cake',
    ]),
    ratingPoll: [
      ratingPoll({
        id: 82,
        poll: 31,
        name: 'Patience',
        min_value: 1,
        max_value: 15,
        min_label: 'One year',
        max_label: 'Fifteen years',
      }),
    ],
    textPoll: [textPoll({ id: 83, poll: 32, name: 'My street', max_length: 60 })],
    intermission: [
      intermission({
        id: 3,
        pollgroup: LIVE,
        order: 3,
        title: '<h2>Eyes to the stage</h2><p>The next question comes after the film.</p>',
      }),
    ],
  };
}

/**
 * Takes the id of the choice detail, not of the poll, although the field it fills is called
 * `poll`: the reasons for poll 7 are passed 71.
 */
function choices(choicePollId: number, firstId: number, texts: string[]) {
  // Ids count up from `firstId`, so each call needs a free range as long as its list. The calls
  // with 12, 16 and 19 take 12 to 15, 16 to 18 and 19 to 21 without a gap; a fifth reason would
  // collide with "Squash" at 16.
  return texts.map((text, index) =>
    pollChoice({ id: firstId + index, poll: choicePollId, order: index + 1, text }),
  );
}
