import { searchOver, withoutMarkup } from '@app/shared/search/search-text';
import type { SessionRecord } from './sessions.models';

type Described = Pick<SessionRecord, 'title' | 'description'>;

/** Whether a session's title or description holds a text; case, accents and markup do not count. */
export const searchMatcher = searchOver(({ title, description }: Described) => [
  withoutMarkup(title),
  withoutMarkup(description),
]);
