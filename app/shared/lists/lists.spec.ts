import { h, thunk, type VNode } from 'snabbdom';
import { olderLayer } from '@app/testing/older-layer';
import './long-list.component';
import './long-rows.component';

interface Item {
  id: number;
  name?: string;
}

const items = (count: number, first = 1): Item[] =>
  Array.from({ length: count }, (_, index) => ({ id: first + index }));

/** Rows 50 px high in an area of 500 px. */
function area(content: string, values: Record<string, unknown>, place: object = {}) {
  const layer = olderLayer({
    fakes: { $txNavigation: { getData: () => place } as never },
  });
  const { host, scope } = layer.render(`<div style="overflow-y: auto">${content}</div>`, values);
  document.body.replaceChildren(host);
  const rows = () => [
    ...host.querySelectorAll<HTMLElement>('[role=list]:not([hidden]) [role=listitem]'),
  ];
  return {
    host,
    rows,
    numbers: () => rows().map((row) => Number(row.textContent!.trim())),
    show(changed: Record<string, unknown>) {
      Object.assign(scope, changed);
      layer.check();
    },
    async scrollTo(offset: number) {
      host.scrollTop = offset;
      host.dispatchEvent(new Event('scroll'));
      await vi.advanceTimersByTimeAsync(500);
      await vi.dynamicImportSettled();
    },
  };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(500);
  HTMLElement.prototype.scrollTo = function (this: HTMLElement, to) {
    this.scrollTop = (to as ScrollToOptions).top!;
  } as HTMLElement['scrollTo'];
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('a long list of light nodes', () => {
  const row = ({ id }: Item): VNode => h('li', [h('a', { attrs: { href: '#' } }, `${id}`)]);
  const list = (values: Record<string, unknown>, place?: object) =>
    area(
      `<tx-long-list items="items" row="row" row-height="50" on-tap="tap(item)"></tx-long-list>`,
      { row, ...values },
      place,
    );

  it('draws what is in view at once, and soon all of up to 300 rows', async () => {
    const { numbers } = list({ items: items(300) });
    expect(numbers()).toHaveLength(Math.ceil((screen.height - 200) / 50));
    await vi.advanceTimersByTimeAsync(1000);
    expect(numbers()).toEqual(items(300).map(({ id }) => id));
  });

  it('keeps every row when some come and go anywhere', async () => {
    const all = items(100);
    const { numbers, show } = list({ items: all });
    await vi.advanceTimersByTimeAsync(1000);
    const changed = [{ id: 0 }, ...all.slice(0, 40), { id: 500 }, ...all.slice(43)];
    show({ items: changed });
    expect(numbers()).toEqual(changed.map(({ id }) => id));
    await vi.advanceTimersByTimeAsync(1000);
    expect(numbers()).toEqual(changed.map(({ id }) => id));
  });

  it('builds only those rows again whose item or surroundings have changed', async () => {
    const build = vi.fn(({ id }: Item, mark: string) => h('li', `${id}${mark}`));
    const marked = (mark: string) => (item: Item) =>
      thunk('li', item.id, build, [item, item.id === 2 ? mark : '']);
    const [one, two, three] = items(3);
    const { rows, show } = list({ items: [one, two, three], row: marked('') });
    const before = rows();
    build.mockClear();
    show({ items: [three, { ...one! }, two] });
    expect(build).toHaveBeenCalledOnce();
    show({ row: marked('!') });
    expect(build).toHaveBeenCalledTimes(2);
    expect(rows().map(({ textContent }) => textContent)).toEqual(['3', '1', '2!']);
    expect(rows()).toEqual([before[2], before[0], before[1]]);
  });

  it('keeps at most 100 of more rows in the page: those near the screen, and the one in focus', async () => {
    const { host, numbers, rows, scrollTo } = list({ items: items(10_000) });
    await scrollTo(0);
    expect(numbers().length).toBeLessThanOrEqual(100);
    rows()[3]!.querySelector('a')!.focus();
    await scrollTo(250_000);
    const near = numbers();
    expect(near.slice(0, 3)).toEqual([3, 4, 5]);
    expect(near).toEqual(expect.arrayContaining([4990, 5001, 5011, 5020]));
    expect(near.length).toBeLessThanOrEqual(100);
    expect(document.activeElement!.textContent).toBe('4');
    const place = ['aria-posinset', 'aria-setsize'].map((name) => rows()[1]!.getAttribute(name));
    expect(place).toEqual(['4', '10000']);
    // All rows together, drawn or not, are as high as before.
    const rooms = [...host.querySelectorAll<HTMLElement>('.tx-room')];
    const room = rooms.reduce((sum, { style }) => sum + parseFloat(style.height), 0);
    expect(room + near.length * 50).toBe(500_000);
  });

  it('keeps the focus with a row that moves, and passes it on from one that goes', async () => {
    const all = items(100);
    const { rows, show } = list({ items: all });
    await vi.advanceTimersByTimeAsync(1000);
    const focused = () => document.activeElement!;
    rows()[60]!.querySelector('a')!.focus();
    for (const place of [20, 90]) {
      const others = all.filter(({ id }) => id !== 61);
      others.splice(place, 0, { id: 61 });
      show({ items: others });
      expect([focused().tagName, focused().textContent]).toEqual(['A', '61']);
    }
    show({ items: all.filter(({ id }) => id !== 61) });
    // The row itself: whoever was about to press a key must not press what stands in the next one.
    expect([focused().tagName, focused().textContent]).toEqual(['LI', '92']);
    show({ items: [...all.slice(80), ...all.slice(0, 60)] });
    expect([focused().tagName, focused().textContent]).toEqual(['LI', '92']);
  });

  it('begins anew with other items, and finds its place again on the way back', async () => {
    const place: Record<string, unknown> = {};
    const { numbers, scrollTo, show } = list({ items: items(1000) }, place);
    await scrollTo(0);
    await scrollTo(25_000);
    expect(numbers()).toContain(501);
    place['scrollTop'] = 25_000;
    expect(list({ items: items(1000) }, place).numbers()).toContain(501);
    show({ items: items(1000, 5001) });
    expect(numbers()[0]).toBe(5001);
  });

  it('tells which item was tapped, and leaves new tabs to the browser', () => {
    const tap = vi.fn();
    const [one, two] = items(2);
    const { rows } = list({ items: [one, two], tap });
    const click = (options: MouseEventInit) => {
      const event = new MouseEvent('click', { bubbles: true, cancelable: true, ...options });
      rows()[1]!.querySelector('a')!.dispatchEvent(event);
      return event.defaultPrevented;
    };
    expect(click({})).toBe(true);
    expect(tap).toHaveBeenCalledExactlyOnceWith(two);
    // The tests' page follows no link.
    expect([click({ ctrlKey: true }), tap.mock.calls.length]).toEqual([false, 1]);
  });
});

describe('a long list of elements', () => {
  const list = (values: Record<string, unknown>, options = '') =>
    area(
      `<tx-long-rows items="items" row-height="50" ${options}>{{ item.name || item.id }}</tx-long-rows>`,
      values,
    );

  it('keeps the elements of an item whose record is replaced, and ends those of one that goes', () => {
    const [one, two, three] = items(3);
    const { host, rows, show } = list({ items: [one, two, three] });
    const before = rows();
    show({ items: [{ id: 3, name: 'new' }, one] });
    expect(rows().map(({ textContent }) => textContent)).toEqual(['new', '1']);
    expect(rows()).toEqual([before[2], before[0]]);
    expect(host.querySelectorAll('li')).toHaveLength(2);
  });

  it('begins at its end where that is wanted, and holds all of up to 300 rows', async () => {
    const { numbers } = list({ items: items(200) }, 'from-end="true"');
    expect(numbers()).toContain(200);
    expect(numbers()).not.toContain(100);
    await vi.advanceTimersByTimeAsync(1000);
    expect(numbers()).toHaveLength(200);
  });

  it('stays at its end until the attendee scrolls up, also when much comes at once', async () => {
    const height = vi.spyOn(HTMLElement.prototype, 'scrollHeight', 'get').mockReturnValue(10_500);
    const { host, scrollTo, show } = list({ items: items(200) }, 'from-end="true"');
    await scrollTo(10_000);
    // What came has grown, and is not measured yet.
    height.mockReturnValue(10_800);
    await scrollTo(10_000);
    show({ items: items(201) });
    expect(host.scrollTop).toBe(10_300);
    await scrollTo(9000);
    height.mockReturnValue(11_000);
    show({ items: items(202) });
    expect(host.scrollTop).toBe(9000);
  });
});
