/*
 * Builds the menu, the banners, the content of the simple modules and the start page. `modules`
 * turns the menu table into module records and adds content records that refer to them by module
 * id. `home` turns the table from `tilesOf` into a record for each row and a record for each tile.
 * Actions carry their target id as a string, and many of those targets are created by other parts
 * of the event, so an id changed there must be changed here too.
 */
import type { ActionName } from '@app/shell/actions/actions.models';
import type { ModuleType } from '@app/shell/modules/modules.models';
import {
  action,
  bannerAd,
  directlinkModule,
  htmlModule,
  iframeModule,
  module,
  socialMediaModule,
  widgetColumn,
  widgetModule,
  widgetRow,
} from '../../records';
import { downloadAddress, type Addresses } from '../addresses';
import type { Records } from '../assemble';
import { slugOf } from '../participants';

/** Id, type, name, icon. In the order of the menu. */
const menu: [number, ModuleType, string, string][] = [
  [10, 'widget', 'Home', 'home'],
  [20, 'agenda', 'Programme', 'event'],
  [21, 'agenda', 'Workshops', 'handyman'],
  [24, 'people', 'Speakers', 'record_voice_over'],
  [25, 'people', 'Everyone', 'groups'],
  [26, 'people', 'Teams', 'badge'],
  [22, 'map', 'Venue', 'map'],
  [27, 'companies', 'Exhibitors', 'store'],
  [28, 'companies', 'Partners', 'handshake'],
  [31, 'qanda', 'Questions', 'contact_support'],
  [33, 'livepolling', 'Live poll', 'how_to_vote'],
  [34, 'livepolling', 'Second poll', 'ballot'],
  [32, 'survey', 'Feedback', 'rate_review'],
  [36, 'feed', 'Wall', 'forum'],
  [37, 'feed', 'Moderated wall', 'fact_check'],
  [35, 'challenge', 'Game', 'emoji_events'],
  [38, 'livestream', 'Live', 'live_tv'],
  [23, 'document', 'Downloads', 'download'],
  [29, 'infobooth', 'Help', 'help'],
  [13, 'html', 'About the forum', 'info'],
  [12, 'iframe', 'Host town', 'location_city'],
  [14, 'directlink', 'Surprise', 'redeem'],
  [16, 'socialmedia', 'Social media', 'share'],
  [39, 'html', 'Last year', 'history'],
  [40, 'infobooth', 'Crew only', 'lock'],
];

/**
 * The place in the menu table decides `order`, not the id: Venue has id 22 but stands seventh, so
 * it gets order 7. The conditional spreads add nothing for other ids, since spreading `false`
 * leaves an object as it is.
 */
export function modules(addresses: Addresses): Partial<Records> {
  // Joined without a slash, so `outside` has to end in one. The same page serves two banners, the
  // iframe and the town link in the HTML text.
  const site = `${addresses.outside}pages/hello.html`;
  return {
    module: menu.map(([id, type, name, icon_text], index) =>
      module({
        id,
        type,
        name,
        icon_text,
        order: index + 1,
        ...(id === 13 && { allow_banner_ads: false }),
        ...(id === 12 && { icon_toggle: 'img', icon_img: '/img/town.png' }),
        ...(id === 39 && { is_active: false }),
        ...(id === 40 && { is_visible: false }),
      }),
    ),
    bannerAd: [
      bannerAd({ id: 1, image: '/img/brightwater-pumps.png?d=800x200', url: site }),
      bannerAd({ id: 2, image: '/img/ostara-energy.png?d=800x200', url: site }),
      bannerAd({ id: 3, image: '/img/free-tea.png?d=800x200', url: '' }),
      bannerAd({ id: 4, image: '/img/last-years-sponsor.png?d=800x200', is_active: false }),
    ],
    iframeModule: [iframeModule({ module: 12, link: site })],
    htmlModule: [
      htmlModule({ id: 3, module: 13, html: about(downloadAddress(addresses, 'demo', 5), site) }),
      htmlModule({ id: 4, module: 39, html: '<p>Photographs of last year will be here soon.</p>' }),
    ],
    directlinkModule: [
      directlinkModule({
        module: 14,
        actions: [
          action({
            id: 21,
            action: 'OPEN_DIALOG',
            value: 'You found the secret door. There are ten points behind it.',
          }),
          action({ id: 22, action: 'AWARD_POINTS', value: '10' }),
          action({ id: 23, action: 'OPEN_MODULE', value: '35' }),
        ],
      }),
    ],
    socialMediaModule: [
      socialMediaModule({
        id: 16,
        module: 16,
        twitter_username: 'demo',
        linkedin: 'demo',
        twitter_hashtags: ['#morrowfield', '#goodstreets'],
      }),
    ],
  };
}

/**
 * Both arguments go into `href` as complete addresses, whereas the links to module 20 and session
 * 11 are written out and must follow those ids.
 */
const about = (
  programme: string,
  town: string,
) => `<h2>Three days about the town outside your door</h2>
<p>The Morrowfield City Forum brings together the people who plan towns, those who build them and those who
have to cross the road. It began with eleven of them in a café. This year there are a hundred and twenty.</p>
<p>Start with the <a href="/demo/modules/20">programme</a>, do not miss
<a href="/demo/session/11">The fifteen-year street</a>, and take the
<a href="${programme}">printed programme</a> with you if you like paper.
Our <a href="${town}">host town</a> looks forward to you.</p>
<h3>Our promises</h3>
<ul>
  <li>Talks begin on time and end early.</li>
  <li>Every question gets an answer, if need be by post.</li>
  <li>Nobody eats alone who does not want to.</li>
</ul>`;

/** Height of the row, then its tiles: caption, icon, what it starts and with which value. */
type Tile = [string, string?, ActionName?, string?];
/**
 * A height may be a number or a string such as '40', so it has to be converted before anyone
 * calculates with it. Tiles leave out what they lack: the last one has neither icon nor action.
 */
const tilesOf = ({ outside }: Addresses): [number | string, ...Tile[]][] => [
  [50, ['Today: The fifteen-year street', 'directions_bus', 'OPEN_SESSION', '11']],
  [
    40,
    ['Programme', 'event', 'OPEN_MODULE', '20'],
    ['Speakers', 'record_voice_over', 'OPEN_MODULE', '24'],
  ],
  [
    '40',
    ['Filter the talks', 'filter_alt', 'OPEN_AGENDA_FILTERS', '20'],
    ['Ground floor', 'map', 'OPEN_MAP', '30'],
  ],
  [
    40,
    ['Ask a question', 'contact_support', 'OPEN_QANDA', '12'],
    ['Vote now', 'how_to_vote', 'OPEN_LIVE_POLL', '3'],
  ],
  [
    40,
    ['Our host: Ngozi', 'waving_hand', 'OPEN_PROFILE', '3'],
    ['Brightwater Pumps', 'water_drop', 'OPEN_COMPANY', '1'],
  ],
  [
    40,
    ['Food and drink', 'restaurant', 'OPEN_INFOBOOTH', '14'],
    ['Your feedback', 'rate_review', 'OPEN_SURVEY', '9'],
  ],
  [
    40,
    ['Printed programme', 'menu_book', 'OPEN_DOCUMENT', '5'],
    ['About the town', 'location_city', 'OPEN_URL', `${outside}pages/hello.html`],
  ],
  [20, ['House rules', undefined, 'OPEN_DIALOG', 'Be curious, be kind, and put your chair back.']],
  [20, ['See you next year!']],
];

export function home(addresses: Addresses): Partial<Records> {
  const tiles = tilesOf(addresses);
  // All tiles end up in one flat list. Each finds its row through `r-1`, `r-2` and so on, which
  // must match the uuids given to the rows below.
  const columns = tiles.flatMap(([height, ...row], rowIndex) =>
    row.map(([overlay_text, icon, name, value = ''], index) => {
      // Row index 1 and tile index 1 give 12, hence uuid `c-12` and action id 112. This stays
      // unique up to ten tiles a row; an eleventh in the first row would collide with the first
      // tile of the second.
      const place = rowIndex * 10 + index + 1;
      // Drawn in the tile's own shape, for the tile stretches it.
      const size = `${800 / row.length}x${8 * Number(height)}`;
      // Two tiles in a row of height 40 get images of 400x320 and a flex of 50 each. An icon takes
      // precedence: 'House rules' has just an action and becomes 'text', 'See you next year!' has
      // neither and becomes 'none'. The image path is made from the caption, so a new caption asks
      // for another image.
      return widgetColumn({
        uuid: `c-${place}`,
        row: `r-${rowIndex + 1}`,
        order: index + 1,
        flex: 100 / row.length,
        icon_toggle: icon ? 'img' : name ? 'text' : 'none',
        icon_image: icon ? `/img/${slugOf(overlay_text)}.png?d=${size}&icon=${icon}` : '',
        overlay_text,
        actions: name ? [action({ id: 100 + place, action: name, value })] : [],
      });
    }),
  );
  return {
    widgetModule: [widgetModule()],
    widgetRow: tiles.map(([height], index) =>
      widgetRow({ uuid: `r-${index + 1}`, order: index + 1, height }),
    ),
    widgetColumn: columns,
  };
}
