import { inject } from '@app/kit';
import { App } from '@app/data/app/app.models';
import { APP_TIME_12, APP_TIME_24, formatDate } from '@app/shared/dates/dates';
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
      const time = clock?.twenty_four_hour_time ? APP_TIME_24 : APP_TIME_12;
      return formatDate(start, isHidden ? 'DD MMM' : `DD MMM, ${time}`, clock?.timezone);
    },
    open: RecordScreens.session,
  };
});
