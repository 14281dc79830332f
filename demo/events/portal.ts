/*
 * Builds an event with a single module, which is also its homepage: a list of entries that each
 * point to another event by URL name. Its span runs from a year before now to a year after, so it
 * is always under way. Two entries are filled in richly and two sparsely, which shows the list
 * with and without banner, address and links.
 */
import type { EventData } from '../event-data';
import { app, limitations, module, portalApp, portalModule, theme } from '../records';
import { addressesOf } from './addresses';
import { event } from './assemble';
import { participants } from './participants';
import { timesOf } from './times';

/**
 * Used as the id of the module and as the app's homepage, which have to agree for the list to open
 * first.
 */
const MODULE = 30;

/** Lists the other events. It has no place, so no time zone either. */
export function portal(now: Date, address: string): EventData {
  // The app's timezone is empty, but the start and end still need some zone to be reckoned in; UTC
  // has no clock changes.
  const { at } = timesOf(now, 'UTC');
  // The start of the map and registration links of the second entry. It is joined to "pages/"
  // directly and so has to end with a slash.
  const { outside } = addressesOf(address);
  const look = theme({ primary_color: '#00695C', accent_color: '#FF7043' });
  // Each related_app below has to be a key of seedEvents: "lastyear" in small letters, not the
  // function's name lastYear.
  return event(
    app({
      id: 4,
      url_name: 'portal',
      name: 'Town Events',
      start: at(-365, '00:00'),
      end: at(365, '00:00'),
      timezone: '',
      twenty_four_hour_time: false,
      homepage: MODULE,
      theme: look,
      can_chat: false,
      meetings_enabled: false,
      allow_universal_search: false,
    }),
    [
      {
        theme: [look],
        limitations: [limitations({ chat: false })],
        module: [module({ id: MODULE, type: 'portal', name: 'Events', icon_text: 'apps' })],
        person: participants(20),
        portalModule: [portalModule({ title: 'Where shall we meet?' })],
        portalApp: [
          portalApp({
            id: 1,
            related_app: 'demo',
            featured: true,
            list_icon: '/img/forum.png?d=144x144&icon=location_city',
            banner: '/img/morrowfield.png?d=1200x600&icon=location_city',
            address: 'Mill Street, Morrowfield',
          }),
          portalApp({
            id: 2,
            related_app: 'members',
            order: 2,
            list_icon: '/img/members.png?d=144x144&icon=groups',
            banner: '/img/harbour.png?d=1200x600&icon=sailing',
            address: '1 Harbour Parade, Port Alder',
            description: `<p>The yearly assembly of all members: two days of reports, votes and rice pudding.
              Guests are welcome on the first day.</p>`,
            google_map_link: `${outside}pages/map/@40.7,-74.0,14z/`,
            registration_link: `${outside}pages/hello.html`,
            hide_description: true,
          }),
          portalApp({
            id: 3,
            related_app: 'workshop',
            order: 3,
            list_icon: '/img/workshop.png?d=144x144&icon=construction',
          }),
          portalApp({ id: 4, related_app: 'lastyear', order: 4 }),
        ],
      },
    ],
  );
}
