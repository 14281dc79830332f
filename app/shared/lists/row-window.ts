import {
  elementScroll,
  observeElementOffset,
  observeElementRect,
  Virtualizer,
  type Range,
  type VirtualizerOptions,
} from '@tanstack/virtual-core';
import { isEqual } from 'es-toolkit';
import { outsidePage } from '@app/kit';
import { BATCH, keyOf, MOST, type Part, type RowKey } from './rows';

/** The window moves on by so many lines at a time: each drawing has its cost. */
const STEP = 5;
/** So many pixels above its end a list counts as read to the end. */
const NEAR_END = 20;
const LINE = 'data-line';

/** The list whose rows come and go. */
interface Rows {
  readonly items: readonly object[];
  readonly list: HTMLElement;
  readonly isShort: boolean;
  readonly reach: number;
  /** What the screen finds again when the attendee comes back. */
  readonly place: Record<string, unknown>;
  readonly rowHeight: number;
  readonly fromEnd: boolean;
  /** The attendee was here before, and nothing is drawn yet. */
  readonly isBack: boolean;
  memory?: Memory;
  indexInFocus(): number;
  draw(parts: readonly Part[]): void;
}

/** What a list leaves for the way back: with the same heights the same rows are in view again. */
export interface Memory {
  heights: Map<RowKey, number>;
  rowHeight: number;
  /** Between two lines. */
  distance: number;
  isAtEnd: boolean;
}

/**
 * Follows the scrolling and says which rows of a list are near the screen. The browser lays them out; where the
 * list's style makes it a grid, several share a line.
 */
export class RowWindow {
  private readonly area = scrollingAreaOf(this.rows.list);
  private readonly size = { width: this.area.clientWidth, height: this.area.clientHeight };
  private readonly memory: Memory;
  private readonly isBack: boolean;
  private readonly virtualizer: Virtualizer<HTMLElement, HTMLElement, RowKey>;
  private readonly detach: () => void;

  private offset = 0;
  private columns = 1;
  /** Where the list begins within the area. */
  private top = 0;
  /** As much of the distance between two lines as the list itself sets. */
  private ownGap = 0;

  private parts: readonly Part[] = [];
  private isDrawing = false;
  private isStale = false;
  private isOver = false;
  private keyOfLine!: (line: number) => RowKey;
  private linesNear!: (range: Range) => number[];

  constructor(private readonly rows: Rows) {
    const { fromEnd } = rows;
    // What comes and goes above the screen is made up for here; the browser must not do it a second time.
    rows.list.style.setProperty('overflow-anchor', 'none');
    const rowHeight = this.usualHeight();
    rows.memory ??= { heights: new Map(), rowHeight, distance: 0, isAtEnd: fromEnd };
    rows.place['rows'] = this.memory = rows.memory;
    this.readLayout();
    this.readRows();
    this.isBack = rows.isBack && !(fromEnd && this.memory.isAtEnd);
    this.virtualizer = new Virtualizer(this.options());
    this.virtualizer.itemSizeCache = this.memory.heights;
    this.draw();
    this.detach = this.virtualizer._didMount();
    // What the same digest draws above the list makes room for the last of the way.
    if (this.isBack) this.afterDigest(() => (this.area.scrollTop = this.getOffset()));
  }

  /** Other items, or more of them may be drawn. */
  update(): void {
    this.readRows();
    this.parts = [];
    this.draw();
  }

  end(): void {
    this.isOver = true;
    this.detach();
  }

  private readRows(): void {
    const { columns } = this;
    const { items } = this.rows;
    this.keyOfLine = (line) => keyOf(items[line * columns]!);
    this.linesNear = (range) => this.getLinesNear(range);
  }

  private options(): VirtualizerOptions<HTMLElement, HTMLElement, RowKey> {
    const { area, rows } = this;
    return {
      count: Math.ceil(rows.items.length / this.columns),
      getScrollElement: () => area,
      getItemKey: this.keyOfLine,
      estimateSize: () => this.memory.rowHeight,
      measureElement: (row, entry) => this.measure(row, entry),
      rangeExtractor: this.linesNear,
      scrollMargin: this.top,
      gap: this.memory.distance,
      indexAttribute: LINE,
      initialRect: this.size,
      initialOffset: () => this.getOffset(),
      anchorTo: rows.fromEnd ? 'end' : 'start',
      followOnAppend: rows.fromEnd,
      scrollEndThreshold: NEAR_END,
      scrollToFn: elementScroll,
      observeElementOffset: (virtualizer, tell) =>
        observeElementOffset(virtualizer, (offset, isScrolling) => {
          this.noteEnd(offset);
          tell(offset, isScrolling);
        }),
      observeElementRect: (virtualizer, tell) =>
        observeElementRect(virtualizer, (size) => {
          // The phone's keyboard takes room from below.
          const staysAtEnd = rows.fromEnd && this.memory.isAtEnd;
          tell(size);
          if (staysAtEnd) virtualizer.scrollToEnd();
          if (!this.isDrawing) this.settle();
        }),
      onChange: () => this.draw(),
    };
  }

  /** Where the attendee begins to read: where they were, or where the area is. */
  private getOffset(): number {
    const { area, memory, rows } = this;
    if (this.isBack) return (rows.place['scrollTop'] as number | undefined) ?? 0;
    if (!rows.fromEnd) return area.scrollTop;
    const end = this.top + rows.items.length * (memory.rowHeight + memory.distance);
    return Math.max(0, end - memory.distance - area.clientHeight);
  }

  private draw(): void {
    this.isStale = true;
    if (this.isDrawing || this.isOver) return;
    this.isDrawing = true;
    const { virtualizer } = this;
    // To write the rows may itself change which are near: twice settles it.
    for (let round = 0; this.isStale && round < 3; round++) {
      this.isStale = false;
      virtualizer.setOptions(this.options());
      const parts = this.getParts();
      const isSame = isEqual(parts, this.parts);
      this.parts = parts;
      if (!isSame) this.write();
      virtualizer._willUpdate();
    }
    this.isDrawing = false;
    // More items may have come than were measured.
    if (this.rows.fromEnd && this.memory.isAtEnd && !virtualizer.isAtEnd()) {
      virtualizer.scrollToEnd();
    }
  }

  /** Only the attendee leaves the end, by scrolling up: what grows below them does not count. */
  private noteEnd(offset: number): void {
    const { clientHeight, scrollHeight } = this.area;
    const isAtEnd = scrollHeight - clientHeight - offset <= NEAR_END;
    if (isAtEnd || offset < this.offset) this.memory.isAtEnd = isAtEnd;
    this.offset = offset;
  }

  private write(): void {
    const { items, list } = this.rows;
    this.rows.draw(this.parts);
    this.parts.forEach((part, place) => {
      if ('room' in part) return;
      const row = list.children[place]!;
      note(row, LINE, Math.floor(part.index / this.columns));
      note(row, 'aria-setsize', items.length);
      note(row, 'aria-posinset', part.index + 1);
    });
    this.afterDigest(() => this.settle());
  }

  /** By that time the digest has filled the rows, and they are not painted yet. */
  private afterDigest(work: () => void): void {
    outsidePage(() => queueMicrotask(work));
  }

  /** Measures what was drawn. */
  private settle(): void {
    const { list } = this.rows;
    if (this.isOver || isHidden(list)) return;
    this.isDrawing = true;
    this.isStale = this.readLayout();
    this.parts.forEach((part, place) => {
      const isFirst = 'index' in part && part.index % this.columns === 0;
      if (isFirst) this.virtualizer.measureElement(list.children[place] as HTMLElement);
    });
    this.isDrawing = false;
    if (this.isStale) this.draw();
  }

  private getParts(): Part[] {
    const { columns, ownGap, top, virtualizer } = this;
    const { distance } = this.memory;
    const { length } = this.rows.items;
    const parts: Part[] = [];
    let end = top - distance;
    const leaveRoom = (until: number) => {
      const room = until - end - distance - ownGap;
      if (room > 0.5) parts.push({ room });
    };
    for (const line of virtualizer.getVirtualItems()) {
      leaveRoom(line.start);
      const first = line.index * columns;
      for (let index = first; index < Math.min(first + columns, length); index++) {
        parts.push({ index });
      }
      end = line.end;
    }
    leaveRoom(top + virtualizer.getTotalSize());
    return parts;
  }

  /** The lines in view, some before and behind them, and the one with the keyboard's focus. */
  private getLinesNear({ startIndex, endIndex, count }: Range): number[] {
    const { columns, rows } = this;
    const free = MOST / columns - (endIndex - startIndex + 1) - 2 * STEP - 3;
    const most = rows.isShort ? count : Math.min(BATCH / columns, free / 2);
    const ahead = Math.max(1, Math.floor(Math.min(rows.reach / columns, most)));
    const start = Math.max(0, Math.floor((startIndex - ahead) / STEP) * STEP);
    const end = Math.min(count, Math.ceil((endIndex + 1 + ahead) / STEP) * STEP);
    const lines = Array.from({ length: end - start }, (_, place) => start + place);
    const focus = rows.indexInFocus();
    if (focus < 0) return lines;
    // With its neighbours, so that the keyboard goes on from there.
    const line = Math.floor(focus / columns);
    const kept = [line - 1, line, line + 1].filter((one) => one >= 0 && one < count);
    return [...new Set([...lines, ...kept])].sort((a, b) => a - b);
  }

  private measure(row: HTMLElement, entry?: ResizeObserverEntry): number {
    const height = entry?.borderBoxSize[0]?.blockSize ?? row.getBoundingClientRect().height;
    if (height) return height;
    // A hidden list has no heights, and keeps what is known.
    const { heights, rowHeight } = this.memory;
    return heights.get(this.keyOfLine(Number(row.getAttribute(LINE)))) ?? rowHeight;
  }

  /** What the styles make of the list. Tells whether it is new. */
  private readLayout(): boolean {
    const { area, memory } = this;
    const { list } = this.rows;
    if (isHidden(list)) return false;
    const before = [this.top, memory.distance, this.ownGap, this.columns];
    const { display, gridTemplateColumns, rowGap } = getComputedStyle(list);
    const offset = list.getBoundingClientRect().top - area.getBoundingClientRect().top;
    this.top = Math.round(offset - area.clientTop + area.scrollTop);
    this.ownGap = parseFloat(rowGap) || 0;
    // Before the first rows are drawn anew, as on the way back, it is what it was.
    memory.distance = distanceIn(neighbours(list)) ?? memory.distance;
    const columns = display === 'grid' ? gridTemplateColumns.split(' ').length : 1;
    if (columns !== this.columns) this.takeColumns(columns);
    return !isEqual(before, [this.top, memory.distance, this.ownGap, this.columns]);
  }

  /** The phone was turned: the row that was the first in view stays it. */
  private takeColumns(columns: number): void {
    const { range } = this.virtualizer ?? {};
    const first = (range?.startIndex ?? 0) * this.columns;
    this.columns = columns;
    this.readRows();
    if (!range) return;
    this.memory.heights.clear();
    this.virtualizer.setOptions(this.options());
    if (this.area.scrollTop > this.top) {
      this.virtualizer.scrollToIndex(Math.floor(first / columns), { align: 'start' });
    }
  }

  private usualHeight(): number {
    const heights = neighbours(this.rows.list).map((row) => row.getBoundingClientRect().height);
    const sum = heights.reduce((total, height) => total + height, 0);
    return sum / heights.length || this.rows.rowHeight;
  }
}

function note(row: Element, name: string, value: number): void {
  if (row.getAttribute(name) !== String(value)) row.setAttribute(name, String(value));
}

/** The first rows that follow each other. */
function neighbours(list: HTMLElement): Element[] {
  const rows = [...list.children];
  const isRoom = (row: Element) => row.classList.contains('tx-room');
  const start = rows.findIndex((row) => !isRoom(row));
  const end = rows.findIndex((row, place) => place > start && isRoom(row));
  return start < 0 ? [] : rows.slice(start, end < 0 ? undefined : end);
}

/** What lies between the first line and the next. */
function distanceIn([first, ...others]: Element[]): number | undefined {
  const { top, bottom } = first?.getBoundingClientRect() ?? {};
  for (const other of others) {
    const next = other.getBoundingClientRect();
    if (next.top > top!) return next.top - bottom!;
  }
  return undefined;
}

function isHidden(list: HTMLElement): boolean {
  return list.getClientRects().length === 0;
}

function scrollingAreaOf(list: HTMLElement): HTMLElement {
  let area = list.parentElement;
  while (area && !/auto|scroll/.test(getComputedStyle(area).overflowY)) area = area.parentElement;
  if (area) return area;
  throw new Error('A list of so many rows needs a <div tx-scroll-container> around it.');
}
