import { catalogue, type RecordKey } from '../catalogue';
import type { Rules } from '../rules';

/** The menu's modules, and what stands on the home screen. */
export const moduleRules: Rules = {
  'GET apps/:app/module-types/:type/': ({ event, params }) => {
    const types = Object.keys(catalogue) as RecordKey[];
    const type = types.find((each) => catalogue[each].settingsOf === params.type);
    return type ? event.all(type) : [];
  },
  'GET apps/:app/modules/:module/widget/rows/': ({ event, params }) =>
    event.where('widgetRow', { widget: params.module }),
  'GET apps/:app/widget-cols/': ({ event, query: { module } }) => {
    const rows = event.where('widgetRow', module ? { widget: module } : {});
    return rows.flatMap(({ uuid }) => event.where('widgetColumn', { row: uuid }));
  },
  'GET apps/:app/modules/:module/portal/apps/': ({ event, params: { module }, query: { id } }) =>
    event.where('portalApp', id ? { module, id } : { module }),
};
