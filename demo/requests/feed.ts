import type { PersonRecord } from '@app/data/people/people.models';
import { answerForm } from '../forms';
import type { LiveEvent } from '../live-event';
import { forbidden } from '../refusal';
import { signedIn, text, type Rules } from '../rules';
import { settings } from './general';
import { table, withId } from './lists';

/** Walls of posts and comments. */
export const feedRules: Rules = {
  'GET apps/:app/feedposts/table/': (ask) => {
    const { event, query } = ask;
    const posts = event.where('post', { module: query.module__module });
    const latestFirst = posts.sort((a, b) => b.created.localeCompare(a.created) || b.id - a.id);
    return table(ask, latestFirst, (post) => answerForm(event, 'post', post));
  },
  'POST apps/:app/feedposts/': signedIn(({ event, me, body }) => {
    const { module, moderated } = settings(event, 'feedModule', { module: String(body.module) });
    const post = event.add('post', {
      module,
      author: me.id,
      text: body.photo ? String(body.text ?? '') : text(body, 'text'),
      ...(body.photo ? { photo: String(body.photo) } : {}),
      created: new Date().toISOString(),
      likes: [],
      comments: [],
      moderation: moderated ? 'pending' : 'accepted',
      is_visible: true,
    });
    return answerForm(event, 'post', post);
  }),
  'DELETE apps/:app/feedposts/:id/': signedIn(({ event, me, params }) => {
    const post = event.get('post', params.id);
    if (post.author !== me.id) throw forbidden();
    event.remove('post', post);
  }),
  'POST apps/:app/feedposts/:id/like/': signedIn((ask) => like('post', ask, true)),
  'POST apps/:app/feedposts/:id/unlike/': signedIn((ask) => like('post', ask, false)),

  'POST apps/:app/feedpostcomments/': signedIn(({ event, me, body }) => {
    const post = event.get('post', body.feed_post);
    const { comments_moderated } = settings(event, 'feedModule', { module: String(post.module) });
    const comment = event.add('comment', {
      module: post.module,
      feed_post: post.id,
      author: me.id,
      text: text(body, 'text'),
      created: new Date().toISOString(),
      likes: [],
      moderation: comments_moderated ? 'pending' : 'accepted',
    });
    return answerForm(event, 'comment', comment);
  }),
  'POST apps/:app/feedpostcomments/:id/like/': signedIn((ask) => like('comment', ask, true)),
  'POST apps/:app/feedpostcomments/:id/unlike/': signedIn((ask) => like('comment', ask, false)),
};

function like(
  type: 'post' | 'comment',
  { event, me, params }: { event: LiveEvent; me: PersonRecord; params: Record<string, string> },
  wanted: boolean,
): object {
  const record = event.get(type, params.id);
  event.change(type, record, { likes: withId(record.likes, me.id, wanted) });
  return {};
}
