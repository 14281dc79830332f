import { h, type VNode } from 'snabbdom';
import type { Person } from '@app/data/people/people.models';
import type { QuestionRecord } from '../questions.models';

/** What all rows of a board share. */
export interface RowSurroundings {
  /** What is told of the asker, in its order. */
  details(question: QuestionRecord, asker?: Person): (string | undefined)[];
  /** Names the number of votes; absent where nobody sees it. */
  votes?(count: number): string;
  /** Names the button for a vote; absent where nobody can vote. */
  voteLabel?: string;
  /** Stands below a question that a moderator has not seen yet. */
  pending: string;
}

/** One question. Its row is built again only when one of the values given here has changed. */
export function questionRow(
  question: QuestionRecord,
  around: RowSurroundings,
  asker: Person | undefined,
  isOwn: boolean,
  hasVoted: boolean,
  votes: number,
): VNode {
  const { text, is_visible } = question;
  const details = around.details(question, asker).filter((detail) => !!detail);
  return h('li', { attrs: { class: 'tx-question' } }, [
    h('div.words', [
      h('p', [h('bdi', text)]),
      details.length > 0
        ? h(
            'small',
            details.flatMap((detail) => [h('bdi', detail), ' ']),
          )
        : undefined,
      is_visible ? undefined : h('small', `(${around.pending})`),
    ]),
    around.votes ? h('strong', `${votes}`) : undefined,
    around.votes ? h('span.tx-visually-hidden', around.votes(votes)) : undefined,
    around.voteLabel ? vote(`${around.voteLabel}: ${text}`, isOwn, hasVoted) : undefined,
  ]);
}

function vote(label: string, isOwn: boolean, hasVoted: boolean): VNode {
  const attrs = {
    type: 'button',
    class: 'vote',
    disabled: isOwn,
    'aria-label': label,
    'aria-pressed': String(hasVoted),
  };
  return h('button', { attrs }, [h('tx-icon', { attrs: { name: 'thumb_up' } })]);
}
