import { attributesModule, h, init, styleModule, type VNode } from 'snabbdom';
import { afterPicture } from '@app/kit';
import { holdTaps } from '../navigation/hold-taps';
import { catchFocus } from '../navigation/lost-focus';
import type { Memory, RowWindow } from './row-window';
import { ALL, BATCH, keyOf, MOST, type Part } from './rows';

const patch = init([attributesModule, styleModule]);

const ROW_HEIGHT = 64;
/** Rows that the browser lays out, or passes over, together: so many at most, half as many at least. */
const GROUP = 10;
/** What every list has above it: the frame's header, a search. */
const ABOVE = 200;

export interface ListOptions {
  /** The list becomes its child. */
  host: HTMLElement;
  /** What the screen finds again when the attendee comes back. */
  place?: Record<string, unknown>;
  /** The list's own classes. */
  look?: string;
  /** The list's rows may be made anew when others come before them. */
  isLight?: boolean;
  /** The usual height of a row: how many the first frame needs is worked out from it. */
  rowHeight?: number;
  /** The list begins at its end and stays there. Such a list brings its window along. */
  fromEnd?: boolean;
  Window?: typeof RowWindow;
  /** Runs what changes the page. */
  run?(work: () => void): void;
}

/** The window's code comes with the first list that is long enough. */
let LoadedWindow: typeof RowWindow | undefined;

/**
 * Keeps those rows of a list in the page that are near the screen; of a short list, all. What is in view is
 * drawn at once, the rest behind it.
 */
export class NearRows<T extends object> {
  items: readonly T[] = [];
  list!: HTMLElement;
  /** How many rows may be drawn beyond those in view. */
  reach = 0;
  readonly place: Record<string, unknown>;
  readonly rowHeight: number;
  readonly fromEnd: boolean;
  isBack: boolean;
  memory?: Memory;

  private row!: (item: T) => VNode;
  private drawn: readonly T[] = [];
  private built = new Map<T, VNode>();
  private readonly itemOf = new WeakMap<Node, T>();
  private tree!: VNode | HTMLElement;
  /** Lists that this one has taken the place of. */
  private former: (VNode | HTMLElement)[] = [];
  /** How many rows the first frame needs. */
  private first = 0;
  /** The rows with which groups begin. */
  private starts = new Set<PropertyKey>();
  private isGrid = false;
  private window?: RowWindow;
  private isWindowLost = false;
  private isOver = false;
  private stop = () => undefined as void;

  constructor(private readonly options: ListOptions) {
    this.place = options.place ?? {};
    this.rowHeight = options.rowHeight ?? ROW_HEIGHT;
    this.fromEnd = !!options.fromEnd;
    this.memory = this.place['rows'] as Memory | undefined;
    this.isBack = !!this.memory;
    LoadedWindow ??= options.Window;
    this.startAnew();
    // Back from a row, the list will be scrolled to where it was, and its rows may be lower than usual.
    const scrolled = this.place['scrollTop'] as number | undefined;
    if (scrolled) this.first = rowsWithin(scrolled + screen.height, this.rowHeight * 0.75);
  }

  /** All rows stay in the page. */
  get isShort(): boolean {
    return this.items.length <= ALL;
  }

  /** A row is built again when its item, or `row`, is another one than before. */
  show(items: readonly T[], row: (item: T) => VNode): void {
    if (row !== this.row) this.built.clear();
    this.row = row;
    const isOther = this.isOtherList(items);
    if (this.hasMoved(items)) holdTaps(this.options.host);
    this.items = items;
    if (isOther) this.startAnew();
    if (this.window) this.window.update();
    else if (LoadedWindow && this.startsBelowTop()) this.follow(LoadedWindow);
    else this.drawFromTop(0);
    if (items.length === 0) return;
    this.isBack = false;
    // A list without a window notes no places: what is there comes from another list of the screen.
    if (!this.window) this.memory = undefined;
  }

  /** The item in whose row an element lies. */
  itemAt(element: Element): T | undefined {
    const row = this.rowAt(element);
    return row && this.itemOf.get(row);
  }

  /** Where the keyboard is; -1 when it is elsewhere. */
  indexInFocus(): number {
    const item = document.activeElement && this.itemAt(document.activeElement);
    if (!item) return -1;
    const key = keyOf(item);
    return this.items.findIndex((other) => keyOf(other) === key);
  }

  draw(parts: readonly Part[]): void {
    const run = this.options.run ?? ((work: () => void) => work());
    run(() => this.write(parts));
    this.stop();
    const isDone = this.window
      ? this.reach >= (this.isShort ? this.items.length : BATCH)
      : this.drawn.length === this.items.length;
    if (!isDone || this.former.length > 0) this.stop = afterPicture(() => this.goOn());
  }

  end(): void {
    this.isOver = true;
    this.stop();
    this.window?.end();
  }

  private write(parts: readonly Part[]): void {
    const { activeElement } = document;
    const { drawn } = this;
    const built = new Map<T, VNode>();
    const rows = parts.map((part) => {
      if ('room' in part) return room(part.room);
      const item = this.items[part.index]!;
      const before = this.built.get(item);
      // A copy has its own place in the page, where the row may have changed its group. Its content is passed over.
      const row = before ? { ...before } : this.row(item);
      row.key = keyOf(item);
      built.set(item, row);
      return row;
    });
    const attrs = { role: 'list', class: this.options.look ?? false };
    this.tree = patch(this.tree, h('div', { attrs }, this.inGroups(rows)));
    this.built = built;
    this.drawn = [...built.keys()];
    for (const [item, { elm }] of built) {
      this.itemOf.set(elm!, item);
      (elm as Element).setAttribute('role', 'listitem');
    }
    if (activeElement !== document.activeElement) this.focusAgain(activeElement!, drawn);
  }

  /** A row that is moved loses the focus, and one that has changed its group was made anew. */
  private focusAgain(element: Element, before: readonly T[]): void {
    const row = this.rowAt(element);
    if (!row) return;
    const isSame = (item: T) => keyOf(item) === keyOf(this.itemOf.get(row)!);
    const partsOf = (one: Element) => [one, ...one.querySelectorAll('*')];
    const rows = [...this.built.values()].map(({ elm }) => elm as Element);
    const now = rows[this.drawn.findIndex(isSame)];
    // Where the row has gone, the next one itself: a finger may be about to press a key.
    const next = rows[Math.min(before.findIndex(isSame), rows.length - 1)];
    catchFocus(now ? partsOf(now)[partsOf(row).indexOf(element)] : next);
  }

  private rowAt(element: Element): Element | undefined {
    let row: Element | null = element;
    while (row && !this.itemOf.has(row)) row = row.parentElement;
    return row ?? undefined;
  }

  /** In a short list the rows below the first frame lie in groups, which the browser passes over as a whole. */
  private inGroups(rows: VNode[]): VNode[] {
    if (!this.options.isLight || this.window || this.isGrid || !this.isShort) return rows;
    const groups: VNode[][] = [];
    for (const row of rows.slice(this.first)) {
      const size = groups.at(-1)?.length ?? GROUP;
      // Where a group began it begins again: a row that changes its group is made anew.
      const isStart = size >= GROUP || (size >= GROUP / 2 && this.starts.has(row.key!));
      if (isStart) groups.push([row]);
      else groups.at(-1)!.push(row);
    }
    this.starts = new Set(groups.map(([row]) => row!.key!));
    return [...rows.slice(0, this.first), ...groups.map((group) => this.group(group))];
  }

  private group(rows: VNode[]): VNode {
    const height = `auto ${rows.length * this.rowHeight}px`;
    const style = { contentVisibility: 'auto', containIntrinsicHeight: height };
    return h('div.tx-group', { key: rows[0]!.key, attrs: { role: 'none' }, style }, rows);
  }

  private drawFromTop(more: number): void {
    const wanted = Math.max(this.drawn.length + more, this.first);
    const most = this.isShort || this.isWindowLost ? this.items.length : MOST;
    const count = Math.min(wanted, most, this.items.length);
    this.draw(Array.from({ length: count }, (_, index) => ({ index })));
  }

  private goOn(): void {
    this.isGrid = getComputedStyle(this.list).display === 'grid';
    for (const list of this.former) (patch(list, h('div')).elm as Element).remove();
    this.former = [];
    if (this.window) {
      this.reach += BATCH;
      this.window.update();
    } else if (this.isShort || this.isWindowLost) this.drawFromTop(BATCH);
    else if (LoadedWindow) this.follow(LoadedWindow);
    else this.loadWindow();
  }

  private loadWindow(): void {
    const goOn = () => {
      if (!this.isOver && !this.window) this.goOn();
    };
    import('./row-window').then(
      ({ RowWindow }) => {
        LoadedWindow = RowWindow;
        goOn();
      },
      // Better a page that is slow than a list that ends too soon.
      () => {
        this.isWindowLost = true;
        goOn();
      },
    );
  }

  private follow(Window: typeof RowWindow): void {
    this.reach = 0;
    this.window = new Window(this);
  }

  /** What lies above has to be known then, before the first frame. */
  private startsBelowTop(): boolean {
    return this.items.length > 0 && (this.fromEnd || (this.isBack && !this.isShort));
  }

  /** For another day or search: to take hundreds of rows out would keep the new ones waiting. */
  private startAnew(): void {
    const { host } = this.options;
    this.window?.end();
    this.window = undefined;
    if (this.tree) {
      this.list.hidden = true;
      this.former.push(this.tree);
    }
    this.list = host.appendChild(document.createElement('div'));
    this.tree = this.list;
    this.drawn = [];
    this.built.clear();
    this.first = rowsWithin(screen.height, this.rowHeight);
  }

  /** Whether another row may lie where a finger is just about to hit. What comes after them moves none. */
  private hasMoved(items: readonly T[]): boolean {
    if (this.fromEnd || items === this.items) return false;
    const now = items.slice(0, this.items.length);
    return now.some((item, index) => keyOf(item) !== keyOf(this.items[index]!));
  }

  /** Whether so many rows would come and go that people had to wait for them. */
  private isOtherList(items: readonly T[]): boolean {
    const { drawn } = this;
    if (drawn.length === 0 || items === this.items) return false;
    const gone = countMissing(drawn, items);
    // Older messages move the others on, which stay in view.
    if (this.fromEnd) return gone === drawn.length;
    const middle = drawn.length >> 1;
    const start = Math.max(0, this.items.indexOf(drawn[middle]!) - middle);
    const come = countMissing(items.slice(start, start + drawn.length), drawn);
    return gone > BATCH || come > BATCH / 2;
  }
}

/** How many of them the other list lacks. */
function countMissing(items: readonly object[], other: readonly object[]): number {
  const keys = new Set(other.map(keyOf));
  return items.filter((item) => !keys.has(keyOf(item))).length;
}

function rowsWithin(height: number, row: number): number {
  return Math.ceil((height - ABOVE) / row);
}

/** In place of rows that are not drawn. */
function room(height: number): VNode {
  const style = { height: `${height}px`, border: '0', gridColumn: '1 / -1' };
  return h('li.tx-room', { attrs: { 'aria-hidden': 'true' }, style });
}
