import type {
  QuestionRecord,
  VoteRecord,
} from '@app/features/interaction/questions/questions.models';
import { unauthorized } from '../refusal';
import { text, type Ask, type Rules } from '../rules';
import { table } from './lists';

/** Questions to the speakers. Visitors take part under an id that their browser made up. */
export const questionRules: Rules = {
  'GET apps/:app/qanda-questions/table/': (ask) =>
    table(ask, ask.event.where('question', { qanda: ask.query.qanda })),
  'POST apps/:app/qanda-questions/': askQuestion,
  'POST apps/:app/qanda-questions/:id/vote/': vote,
};

function askQuestion({ event, me, body }: Ask): QuestionRecord {
  const board = event.get('board', body.qanda);
  if (board.login_required && !me) throw unauthorized();
  return event.add('question', {
    qanda: board.id,
    text: text(body, 'text'),
    asked_by: me?.id ?? null,
    anonymous_id: me ? null : text(body, 'anonymous_id'),
    display_name: me ? `${me.first_name} ${me.last_name}` : 'Anonymous',
    is_visible: !board.is_moderated,
    archived: false,
    answered: false,
    pinned: false,
    num_votes: 0,
    created: new Date().toISOString(),
    order: 0,
  });
}

function vote({ event, me, params, body }: Ask): VoteRecord {
  const question = event.get('question', params.id);
  const voter = { person: me?.id ?? null, anonymous_id: me ? null : text(body, 'anonymous_id') };
  const [earlier] = event.where('vote', { question: question.id, ...voter });
  if (earlier) return earlier;
  const added = event.add('vote', { question: question.id, ...voter });
  event.change('question', question, { num_votes: question.num_votes + 1 });
  return added;
}
