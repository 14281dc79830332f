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

export function modules(addresses: Addresses): Partial<Records> {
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
      bannerAd({ id: 1, image: '/img/brightwater-pumps.png', url: site }),
      bannerAd({ id: 2, image: '/img/ostara-energy.png', url: site }),
      bannerAd({ id: 3, image: '/img/free-tea.png', url: '' }),
      bannerAd({ id: 4, image: '/img/last-years-sponsor.png', is_active: false }),
    ],
    iframeModule: [iframeModule({ module: 12, link: '/pages/hello.html' })],
    htmlModule: [
      htmlModule({ id: 3, module: 13, html: about(downloadAddress(addresses, 'demo', 5)) }),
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

const about = (programme: string) => `<h2>Three days about the town outside your door</h2>
<p>The Morrowfield City Forum brings together the people who plan towns, those who build them and those who
have to cross the road. It began with eleven of them in a café. This year there are a hundred and twenty.</p>
<p>Start with the <a href="/demo/modules/20">programme</a>, do not miss
<a href="/demo/session/11">The fifteen-year street</a>, and take the
<a href="${programme}">printed programme</a> with you if you like paper.</p>
<h3>Our promises</h3>
<ul>
  <li>Talks begin on time and end early.</li>
  <li>Every question gets an answer, if need be by post.</li>
  <li>Nobody eats alone who does not want to.</li>
</ul>`;

/** Height of the row, then its tiles: caption, what it starts and with which value. */
type Tile = [string, ActionName?, string?];
const tilesOf = ({ outside }: Addresses): [number | string, ...Tile[]][] => [
  [50, ['Programme', 'OPEN_MODULE', '20'], ['Speakers', 'OPEN_MODULE', '24']],
  [40, ['Today: The fifteen-year street', 'OPEN_SESSION', '11']],
  ['50', ['Filter the talks', 'OPEN_AGENDA_FILTERS', '20'], ['Ground floor', 'OPEN_MAP', '30']],
  [50, ['Ask a question', 'OPEN_QANDA', '12'], ['Vote now', 'OPEN_LIVE_POLL', '3']],
  [50, ['Our host: Ngozi', 'OPEN_PROFILE', '3'], ['Brightwater Pumps', 'OPEN_COMPANY', '1']],
  [50, ['Food and drink', 'OPEN_INFOBOOTH', '14'], ['Your feedback', 'OPEN_SURVEY', '9']],
  [
    50,
    ['Printed programme', 'OPEN_DOCUMENT', '5'],
    ['About the town', 'OPEN_URL', `${outside}pages/hello.html`],
  ],
  [30, ['House rules', 'OPEN_DIALOG', 'Be curious, be kind, and put your chair back.']],
  [30, ['See you next year!']],
];

export function home(addresses: Addresses): Partial<Records> {
  const tiles = tilesOf(addresses);
  const columns = tiles.flatMap(([height, ...row], rowIndex) =>
    row.map(([overlay_text, name, value = ''], index) => {
      const place = rowIndex * 10 + index + 1;
      // Low tiles have no picture.
      const icon_toggle = height !== 30 ? 'img' : name ? 'text' : 'none';
      return widgetColumn({
        uuid: `c-${place}`,
        row: `r-${rowIndex + 1}`,
        order: index + 1,
        flex: 100 / row.length,
        icon_toggle,
        icon_image: icon_toggle === 'img' ? `/img/${slugOf(overlay_text)}.png` : '',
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
