import { inject } from '@app/kit';
import { searchIn } from '@app/shared/search/search-sources';
import { RecordScreens } from '@app/shell/links/record-screens';
import { InfoboothSearchKeys, InfoboothService } from './infobooths.service';
import type { BoothRecord } from './infobooths.models';

searchIn<BoothRecord>('infobooth', () => {
  const $state = inject('$state');
  const actions = inject('$txActionsService');
  const booths = inject(InfoboothService);
  const [state, param] = RecordScreens.infobooth;
  return {
    keys: InfoboothSearchKeys,
    items: (module) => booths.getInfoboothsForModule(module),
    title: ({ title }) => title,
    open(booth) {
      if (booth.infobooth_toggle === 'actions') actions.onClickAction(booth.actions);
      else void $state.go(state, { [param]: booth.id });
    },
  };
});
