import type {
  Answer,
  ChoicePollRecord,
  Poll,
  RatingPollRecord,
  TextPollRecord,
} from './surveys.models';

/** Whether there is something to send. A rating of 0 is an answer; blanks and a text that is too long are none. */
export function isAnswered(poll: Poll, answer: Answer | undefined): boolean {
  const text = String(answer ?? '');
  return text.trim() !== '' && !isTooLong(poll, text);
}

/** Whether an answer holds as many options as the question asks for. */
export function hasEnoughChoices(poll: Poll, answer: Answer): boolean {
  if (poll.poll_type !== 'choice') return true;
  const detail = poll.getDetailFromCache() as ChoicePollRecord | undefined;
  return (answer as readonly number[]).length >= (detail?.min_choices ?? 0);
}

/** Whether a rating has a scale: without one nobody can answer it. */
export function hasScale({ max_value, min_value, style }: RatingPollRecord): boolean {
  return max_value != null && (style === 'star' || min_value != null);
}

/** Whether nobody may pass a question over. One that cannot be answered would hold up everybody. */
export function isMandatory(poll: Poll): boolean {
  if (!poll.required || poll.poll_type !== 'rating') return poll.required;
  const detail = poll.getDetailFromCache() as RatingPollRecord | undefined;
  return !detail || hasScale(detail);
}

function isTooLong(poll: Poll, text: string): boolean {
  if (poll.poll_type !== 'text') return false;
  const detail = poll.getDetailFromCache() as TextPollRecord | undefined;
  return text.length > (detail?.max_length || Infinity);
}
