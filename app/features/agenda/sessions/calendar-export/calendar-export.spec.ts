import { agendaModule } from '@demo/records';
import { Component } from '@app/kit';
import '@app/shared/languages/translation';
import { apiAt } from '@app/testing/network';
import { olderLayer } from '@app/testing/older-layer';
import { shell } from '@app/testing/shell';
import type { CalendarExportComponent } from './calendar-export.component';
import './calendar-export.component';

@Component({ selector: 'txAgendaModule', transclude: true, template: '<div ng-transclude></div>' })
export class AgendaStandIn {
  getAgendaModule = () => agendaModule({ module: 20 });
}

const SESSIONS = '/api/apps/demo/modules/20/agenda/sessions/ical/';

it.each([
  ['public', undefined, SESSIONS],
  ['public', 'a b', `${SESSIONS}?token=a%20b`],
  ['private', undefined, undefined],
  ['private', 'a b', `${SESSIONS}?token=a%20b`],
] as const)('the calendar of a %s event for the token %s is at %s', (privacy, token, address) => {
  shell({ getApp: () => ({ url_name: 'demo', privacy }) });
  const { element } = olderLayer({
    fakes: { TarvixApi: apiAt('/api/'), $txDownloadToken: { getToken: () => token } },
  }).render(`
    <tx-app>
      <tx-agenda-module><tx-agenda-module-download></tx-agenda-module-download></tx-agenda-module>
    </tx-app>
  `);
  const calendar = element
    .find('tx-agenda-module-download')
    .controller('txAgendaModuleDownload') as CalendarExportComponent;
  expect(calendar.getICALUrl()).toBe(address);
});
