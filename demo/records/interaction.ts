/*
 * Builds the records of questions, polls, surveys and challenges, linked by number from the bottom
 * up. A vote names question 77, which names board 12; a choice names choice poll 71, which names
 * poll 7 of group 9. Votes, responses and attempts come from person 5, the default of person().
 * The functions only fill in fields: they neither count nor add a record to its parent, so a test
 * has to keep both sides in step.
 */
import type {
  AttemptRecord,
  ChallengeModuleRecord,
  ChallengeRecord,
  CompletedChallengeRecord,
} from '@app/features/interaction/challenges/challenges.models';
import type {
  LivePollGroupRecord,
  LivePollingModuleRecord,
} from '@app/features/interaction/live-polling/live-polling.models';
import type {
  BoardRecord,
  QandaModuleRecord,
  QuestionRecord,
  VoteRecord,
} from '@app/features/interaction/questions/questions.models';
import type {
  ChoicePollRecord,
  IntermissionRecord,
  PollChoiceRecord,
  PollGroupRecord,
  PollRecord,
  PollResponseRecord,
  RatingPollRecord,
  SurveyModuleRecord,
  TextPollRecord,
} from '@app/features/interaction/surveys/surveys.models';
import { orderedBy } from './ordering';

export function board(given: Partial<BoardRecord> = {}): BoardRecord {
  return {
    app: 'demo',
    id: 12,
    name: 'Keynote',
    session: null,
    is_moderated: false,
    login_required: false,
    display_on_mobile: true,
    display_names: true,
    display_date: true,
    display_vote_count: true,
    display_company_name: true,
    voting_enabled: true,
    questions_limit: null,
    display_order: 'votes',
    question_ordering_settings: null,
    ...given,
  };
}

/**
 * Asked at 09:30Z, halfway through the default session. `num_votes` stays 0 however many vote()
 * records name the question, so give the count that fits them.
 */
export function question(given: Partial<QuestionRecord> = {}): QuestionRecord {
  return {
    app: 'demo',
    id: 77,
    qanda: 12,
    text: 'Why?',
    asked_by: 5,
    anonymous_id: null,
    display_name: 'Ann Lee',
    is_visible: true,
    archived: false,
    answered: false,
    pinned: false,
    num_votes: 0,
    created: '2027-05-05T09:30:00Z',
    order: 0,
    ...given,
  };
}

export function vote(given: Partial<VoteRecord> = {}): VoteRecord {
  return { id: 900, question: 77, person: 5, anonymous_id: null, ...given };
}

/**
 * The ordering is null here, where surveys and challenges are ordered by title. A test about order
 * has to give one.
 */
export function qandaModule(given: Partial<QandaModuleRecord> = {}): QandaModuleRecord {
  return {
    id: 1,
    module: 31,
    display: 'all',
    qandas: [],
    qanda_ordering: null,
    ...given,
  };
}

export function pollGroup(given: Partial<PollGroupRecord> = {}): PollGroupRecord {
  return {
    app: 'demo',
    id: 9,
    title: 'Feedback',
    login_required: false,
    livepollgroup: null,
    allow_resubmission: true,
    completion_message: '<b>Thanks</b>',
    ...given,
  };
}

/**
 * Holds what all kinds of poll share; the details lie in a second record that names this one in
 * `poll`. With `poll_type` "choice" that is choicePoll(), whose `poll` is 7.
 */
export function poll(given: Partial<PollRecord> = {}): PollRecord {
  return {
    id: 7,
    pollgroup: 9,
    order: 1,
    title: 'Which?',
    poll_type: 'choice',
    required: true,
    single_response_only: false,
    ...given,
  };
}

export function choicePoll(given: Partial<ChoicePollRecord> = {}): ChoicePollRecord {
  return { id: 71, poll: 7, name: '', min_choices: 1, max_choices: 1, ...given };
}

/**
 * Belongs to poll 8, not to the default poll 7, so that it can stand beside a choice poll in one
 * group. It needs a poll with id 8 and a fitting `poll_type`.
 */
export function ratingPoll(given: Partial<RatingPollRecord> = {}): RatingPollRecord {
  return {
    id: 72,
    poll: 8,
    name: '',
    style: 'slider',
    min_value: 0,
    max_value: 5,
    min_label: 'Bad',
    max_label: 'Good',
    ...given,
  };
}

/**
 * Belongs to poll 10, which the caller has to make, as poll() gives 7.
 */
export function textPoll(given: Partial<TextPollRecord> = {}): TextPollRecord {
  return { id: 73, poll: 10, name: '', max_length: 200, ...given };
}

/**
 * `poll` is 71, the id of choicePoll(), and not the 7 of the poll above it.
 */
export function pollChoice(given: Partial<PollChoiceRecord> = {}): PollChoiceRecord {
  return { id: 12, poll: 71, order: 1, text: 'Red', ...given };
}

/**
 * Shares group 9 and the numbering with poll(): order 2 puts the break right after the default
 * poll's 1.
 */
export function intermission(given: Partial<IntermissionRecord> = {}): IntermissionRecord {
  return { id: 2, pollgroup: 9, order: 2, title: '<p>Break</p>', ...given };
}

/**
 * Tells who answered which poll and when, but not what was answered.
 */
export function pollResponse(given: Partial<PollResponseRecord> = {}): PollResponseRecord {
  return {
    id: 800,
    poll: 7,
    person: 5,
    anonymous_id: null,
    created: '2027-05-05T10:00:00Z',
    ...given,
  };
}

/**
 * Has no `module` field, unlike the settings of live polling: 32 is its `id`.
 */
export function surveyModule(given: Partial<SurveyModuleRecord> = {}): SurveyModuleRecord {
  return {
    id: 32,
    survey_display: 'all',
    pollgroups: [],
    pollgroup_ordering: orderedBy('title'),
    ...given,
  };
}

export function livePollGroup(given: Partial<LivePollGroupRecord> = {}): LivePollGroupRecord {
  return { id: 3, content_type: '', object_id: null, can_answer: false, ...given };
}

export function livePollingModule(
  given: Partial<LivePollingModuleRecord> = {},
): LivePollingModuleRecord {
  return { id: 81, module: 33, livepollgroup: null, ...given };
}

export function challenge(given: Partial<ChallengeRecord> = {}): ChallengeRecord {
  return {
    id: 5,
    module: 35,
    title: 'Find it',
    description: '<p>Look for the code.</p>',
    points_awarded: 10,
    attempts_limit: 0,
    hidden: false,
    closed: false,
    ...given,
  };
}

/**
 * Person and challenge are both 5 by default, so a test would not notice if code mixed them up.
 * Give different numbers where that matters.
 */
export function attempt(given: Partial<AttemptRecord> = {}): AttemptRecord {
  return { id: 600, person: 5, challenge: 5, ...given };
}

/**
 * Scores the full 10 points of challenge(). If `points_awarded` is changed there, `points_scored`
 * does not follow.
 */
export function completedChallenge(
  given: Partial<CompletedChallengeRecord> = {},
): CompletedChallengeRecord {
  return {
    id: 70,
    challenge: 5,
    date_created: '2027-05-05T11:00:00Z',
    points_scored: 10,
    ...given,
  };
}

export function challengeModule(given: Partial<ChallengeModuleRecord> = {}): ChallengeModuleRecord {
  return {
    id: 91,
    module: 35,
    challenges: [],
    challenge_ordering: orderedBy('title'),
    share_stats_for_all: false,
    allow_answer_all: true,
    presenter_blurb: '',
    ...given,
  };
}
