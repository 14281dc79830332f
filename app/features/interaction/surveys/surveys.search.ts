import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { PollGroupSearchKeys, PollGroupService } from './surveys.service';
import type { PollGroupRecord } from './surveys.models';

searchIn<PollGroupRecord>('survey', () => {
  const groups = inject(PollGroupService);
  return {
    keys: PollGroupSearchKeys,
    items: (module) => groups.getPollGroupsForModule(module),
    title: ({ title }) => title,
    open: RecordScreens.survey,
  };
});
