import type { PersonRecord } from '@app/data/people/people.models';
import type { CommentRecord, PostRecord } from '@app/features/social/feed/feed.models';
import type { RecordKey, RecordTypes } from './catalogue';
import type { Fields, LiveEvent } from './live-event';
import * as records from './records';

const samples: { [T in RecordKey]: () => RecordTypes[T] } = records;

/** A new record of which only some fields are given. */
export function whole<T extends RecordKey>(type: T, fields: Fields = {}): RecordTypes[T] {
  return storedForm({ ...samples[type](), ...fields });
}

/** How a record stands in answers: posts carry their comments, and both carry their author. */
export function answerForm<T extends RecordKey>(
  event: LiveEvent,
  type: T,
  record: RecordTypes[T],
): RecordTypes[T];
export function answerForm(event: LiveEvent, type: RecordKey, record: object): object {
  if (type === 'post') return postForm(event, record as PostRecord);
  if (type === 'comment') return commentForm(event, record as CommentRecord);
  return record;
}

/** How a record stands in realtime messages: the author's id, and the author beside it. */
export function messageForm(event: LiveEvent, type: RecordKey, record: object): object {
  const { author } = record as Partial<PostRecord>;
  const form = answerForm(event, type, record as never) as object;
  if (type === 'post') return { ...form, author, author_inlined: authorOf(event, author) };
  if (type === 'comment') return { ...form, author, author_inline: authorOf(event, author) };
  return form;
}

/** How a record is kept: with its author's id only. */
export function storedForm<R extends object>(record: R): R {
  const { author } = record as Partial<PostRecord>;
  return typeof author === 'object' ? { ...record, author: author.id } : record;
}

function postForm(event: LiveEvent, post: PostRecord): PostRecord {
  const comments = event.where('comment', { feed_post: post.id });
  return {
    ...post,
    author: authorOf(event, post.author),
    comments: comments.map((comment) => commentForm(event, comment)),
  };
}

function commentForm(event: LiveEvent, comment: CommentRecord): CommentRecord {
  return { ...comment, author: authorOf(event, comment.author) };
}

function authorOf(event: LiveEvent, id: unknown): PersonRecord {
  return event.get('person', id);
}
