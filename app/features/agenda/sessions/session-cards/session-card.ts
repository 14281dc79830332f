import { mostReadable, readability, TinyColor } from '@ctrl/tinycolor';
import { h, type VNode, type VNodeChildren } from 'snabbdom';
import type { Session } from '../sessions.models';

/** What all cards of a list share. */
export interface CardSurroundings {
  /** Where a session opens. */
  address(session: Session): string;
  /** "5 Mar", where a list is not of one day. */
  day?(session: Session): string;
  time(session: Session): string;
  locations(session: Session): VNode[];
  tracks(session: Session): VNode[];
  /** How many places are left, in words where the language has them. */
  places(left: number): string;
  /** Names the star; absent where sessions cannot be followed. */
  starLabel?: string;
}

/**
 * One card. What may change while its session's record stays the same is an argument of its own: a card with
 * the same arguments as before is not built again.
 */
export function sessionCard(
  session: Session,
  around: CardSurroundings,
  places: number | undefined,
  isNow: boolean,
  isFollowed: boolean,
): VNode {
  const { id, title } = session;
  const times = [around.day?.(session), around.time(session)].filter(Boolean);
  const lines = [
    line(
      'time',
      times.map((text) => h('bdi', text)),
    ),
    line('locations', around.locations(session)),
    line('tracks', around.tracks(session)),
  ].filter((shown) => shown !== undefined);
  const free = placesLeft(session.capacity, places, around);
  if (free) {
    // The free places share the last line, below the star, too, unless something else stands there.
    const name = around.starLabel && !isNow ? 'div.last.is-wide' : 'div.last';
    lines.push(h(name, [lines.pop(), free]));
  }
  return h(
    'li',
    {
      attrs: { class: `tx-agenda-list-item tx-card tx-agenda-list-item-id-${id}` },
      style: readableColors(session.list_row_bk_colour, session.list_row_text_colour),
    },
    [
      h('div.content', [
        h('h3', [h('a', { attrs: { href: around.address(session) } }, [h('bdi', title)])]),
        ...lines,
      ]),
      around.starLabel ? star(`${around.starLabel}: ${title}`, isFollowed) : undefined,
      isNow ? h('strong.now', 'On now') : undefined,
    ],
  );
}

function line(name: string, parts: VNode[]): VNode | undefined {
  return parts.length > 0 ? h(`p.${name}`, parts) : undefined;
}

function star(label: string, isFollowed: boolean): VNode {
  const attrs = {
    type: 'button',
    class: 'star tx-icon-button',
    'aria-label': label,
    'aria-pressed': String(isFollowed),
  };
  return h('button', { attrs }, [
    h('tx-icon', { attrs: { name: isFollowed ? 'star' : 'star_border' } }),
  ]);
}

/** The places left, while they are known. */
function placesLeft(
  capacity: number | null,
  places: number | undefined,
  around: CardSurroundings,
): VNode | undefined {
  if (capacity == null || places == null) return undefined;
  const left = Math.max(0, places);
  const show = (name: string, content: VNodeChildren) =>
    h(`p.places.agenda-list-item--${name}`, content);
  if (left === 0) return show('no-spaces', 'Fully Booked');
  const content = [
    h('bdi', around.places(left)),
    h('tx-icon', { attrs: { name: 'supervisor_account' } }),
  ];
  if (left === 1) return show('one-space', content);
  const isLimited = left <= 0.1 * capacity || left <= 10;
  return show(isLimited ? 'limited-spaces' : 'many-spaces', content);
}

type Colors = Partial<Record<'background-color' | 'color', string>>;

/** The contrast below which a text is lost, by the web's accessibility guidelines. */
const LEGIBLE = 4.5;

/** Few pairs of colours serve a whole agenda. */
const known = new Map<string, Colors>();

/** The colour of the event's own cards: a dark one, in dark events. */
export const getSurface = () =>
  document.documentElement.style.getPropertyValue('--tx-surface') || '#fff';

/** The organisers' colours. A text that cannot be read on its ground becomes black or white. */
export function readableColors(ground: string, text = ''): Colors | undefined {
  if (!ground && !text) return undefined;
  const surface = getSurface();
  const key = `${ground}|${text}|${surface}`;
  let colors = known.get(key);
  if (!colors) {
    colors = { ...(ground && { 'background-color': ground }), ...(text && { color: text }) };
    // Where there is none, or it can be seen through, the event's own shows.
    const color = new TinyColor(ground);
    const seen = color.isValid ? color.onBackground(surface) : surface;
    if (!(text && readability(text, seen) >= LEGIBLE)) {
      colors.color = mostReadable(seen, ['#fff', '#000'])!.toHexString();
    }
    known.set(key, colors);
  }
  return colors;
}
