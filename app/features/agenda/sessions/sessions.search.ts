import { inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { formatDate, formatTime } from '@app/shared/dates/dates';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { SessionSearchKeys, SessionService } from './sessions.service';
import type { Session } from './sessions.models';

searchIn<Session>('agenda', () => {
  const apps = inject(App).cache;
  const sessions = inject(SessionService);
  return {
    keys: SessionSearchKeys,
    items: (module) => sessions.getSessionsForModule(module),
    title: ({ title }) => title,
    detail({ app, start, hide_start_time: isHidden }) {
      const clock = apps.single(app);
      const day = formatDate(start, 'DD MMM', clock?.timezone);
      return isHidden ? day : `${day}, ${formatTime(start, clock)}`;
    },
    open: RecordScreens.session,
  };
});
