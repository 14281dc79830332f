import { event } from '../events/assemble';
import { notFound, Refusal } from '../refusal';
import { app, limitations, module, theme } from '../records';
import { text, type Call, type Rules } from '../rules';
import { known } from './general';

const nothing = () => ({});
const emptyList = () => [];

/** What no screen asks for, or needs nothing in. */
export const restRules: Rules = {
  'GET apps/:app/peoples/slim/': emptyList,
  'GET apps/:app/sessions/slim/': emptyList,
  'GET apps/:app/companies/slim/': emptyList,
  'GET apps/:app/meetings/accepted/': emptyList,

  'GET apps/:app/get-presenter-token/': () => ({ token: 'presenter' }),
  'GET apps/:app/analytics/dashboard/': nothing,
  'GET apps/:app/meetings/settings/': nothing,
  'POST apps/:app/peoples/:id/score/': nothing,
  'POST apps/:app/actions/:id/trigger/': nothing,
  'POST apps/:app/alerts/:id/unread/': nothing,
  'POST apps/:app/documents/from-temp-url/': nothing,
  'POST apps/:app/modules/:module/portal/apps/:id/copy-people/': nothing,
  'POST apps/:app/modules/:module/challenge/reset/': nothing,
  'POST apps/:app/modules/:module/agenda/import-sessions/': nothing,
  'DELETE apps/:app/modules/:module/agenda/sessions/': nothing,

  'PATCH apps/:app/': ({ event, body }) => event.changeApp(known(event.app, body)),

  // One failed answer fails the full load of an event: an unknown list is an empty one.
  'GET apps/:app/*': ({ params }) => {
    if (!params['*'].endsWith('/')) throw notFound();
    return [];
  },
};

/** The same outside of events. */
export const restOutside: Rules<Call> = {
  'GET slim-apps/': emptyList,
  'GET languages/': emptyList,
  'POST users/forgot-password/verify/': nothing,
  'POST apps/': ({ world, body }) => {
    const url_name = text(body, 'url_name');
    if (world.has(url_name)) throw new Refusal(422, { url_name: ['taken'] });
    const parts = [{ theme: [theme()], limitations: [limitations()], module: [module()] }];
    return world.add(event(app({ ...known(app(), body), url_name }), parts)).app;
  },
};
