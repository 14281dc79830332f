import { olderLayer } from '@app/testing/older-layer';
import { leadFocus } from './lead-focus';

const find = (selector: string) => document.querySelector<HTMLElement>(selector)!;
const show = (html: string) => void (find('main').innerHTML = html);
const replace = (selector: string, html: string) => () => {
  const gone = find(selector);
  gone.insertAdjacentHTML('beforebegin', html);
  gone.remove();
};
/** What those who hear the page are told: the text of what has the focus. */
async function told(): Promise<string | null> {
  await Promise.resolve();
  return document.activeElement === document.body ? null : document.activeElement!.textContent;
}

const hooks: ((transition: object) => void)[] = [];
/** Opens a screen. What it changes in the page stands when the router is done. */
function open(
  change: () => void,
  { from = 'list', entering = ['item'], source = 'sref' } = {},
): void {
  const transition = {
    entering: () => entering,
    from: () => ({ name: from }),
    options: () => ({ source }),
    params: () => ({ id: 2 }),
  };
  const [start, succeed] = hooks;
  start!(transition);
  change();
  succeed!(transition);
}

beforeAll(() => {
  const onStart = (_all: object, work: (transition: object) => void) => void hooks.push(work);
  const $transitions = { onStart, onSuccess: onStart } as never;
  const href = (state: { name: string }, { id }: { id: number }) => `/${state.name}/${id}`;
  olderLayer({ fakes: { $transitions, $state: { href } as never } }).run(leadFocus);
});

beforeEach(() => {
  document.body.innerHTML = '<header><button>Alerts</button></header><main></main>';
  show('<h1>List</h1><p>1 of 2</p><button>Next</button>');
});

afterEach(() => {
  // A tap beside all buttons.
  (document.activeElement as HTMLElement).blur();
  document.body.click();
});

const item = () => show('<h1>Item</h1><button>Write</button>');
const people = () => show('<h1>People</h1><a href="/ann/2">Ann</a>');
const pictures = () => show('<h1>People</h1><a href="/ann/2"><img alt="Ann" /></a>');
const write = () => {
  item();
  find('main button').focus();
};
it.each<[what: string, pressed: string, change: () => void, text: string | null, how?: object]>([
  ['its heading', 'main button', item, 'Item'],
  ['its heading, for the bar', 'header button', item, 'Item'],
  ['the heading of a next step', 'main button', replace('h1', '<h1>Two</h1>'), 'Two'],
  ['the button where a part is new', 'main button', replace('p', '<p>2 of 2</p>'), 'Next'],
  ['the row that "back" comes from', 'body', people, 'Ann', { from: 'ann', source: 'url' }],
  ['the picture that "back" comes from', 'body', pictures, '', { from: 'ann', source: 'url' }],
  ['its heading, for the menu', 'body', people, 'People', { from: 'ann' }],
  ['the notice that it failed', 'main button', () => show('<p role="alert">Lost</p>'), 'Lost'],
  ['what it gives the focus itself', 'main button', write, 'Write'],
  ['the button where the address is new', 'header button', item, 'Alerts', { entering: [] }],
  ['nothing when the page starts', 'body', item, null, { from: '' }],
])('a new screen has the focus on %s', async (_what, pressed, change, text, how) => {
  find(pressed).focus();
  open(change, how);
  expect(await told()).toBe(text);
});

it('the row that "back" comes from may be drawn behind the first picture', async () => {
  open(() => show('<h1>People</h1>'), { from: 'ann', source: 'url' });
  expect(await told()).toBe('People');
  find('main').insertAdjacentHTML('beforeend', '<a href="/ann/2">Ann</a>');
  await vi.waitFor(async () => expect(await told()).toBe('Ann'));
});

it.each(['Item', 'Write'])(
  'a heading that comes with its record waits for its text and an open dialog, and disturbs nobody: %s',
  async (text) => {
    find('header button').focus();
    open(() => show('<h1> </h1><button>Write</button>'));
    expect(await told()).toBe('Alerts');
    const dialog = document.body.appendChild(document.createElement('dialog'));
    dialog.innerHTML = '<button>OK</button>';
    dialog.querySelector('button')!.focus();
    if (text === 'Item') find('h1').firstChild!.nodeValue = 'Item';
    expect(await told()).toBe('OK');
    dialog.remove();
    if (text === 'Write') {
      find('main button').focus();
      find('h1').firstChild!.nodeValue = 'Item';
    }
    expect(await told()).toBe(text);
  },
);

const row = (name: string) => `<li><h2>${name}</h2><button>Delete</button></li>`;
const rows = `<div><h1>List</h1><ul>${['One', 'Two', 'Three'].map(row).join('')}</ul><button>New</button></div>`;
const sayNone = () => {
  document.body.prepend('Deleted', document.createElement('output'));
  replace('ul', '<p>Nothing here</p>')();
};
const removeLast = () => {
  for (const each of document.querySelectorAll('li + li')) each.remove();
};
it.each<[what: string, change: () => void, text: string]>([
  ['the row behind it', () => find('li + li').remove(), 'Three'],
  ['the last row', removeLast, 'One'],
  ['the notice that there is none, not the toast', sayNone, 'Nothing here'],
  ['another button', replace('li + li button', '<b>Gone <button>Restore</button></b>'), 'Restore'],
  ['the heading of a screen that is drawn anew', () => show(`<p>New</p>${rows}`), 'List'],
])('what was pressed goes, and the focus is on %s', async (_what, change, text) => {
  show(rows);
  find('li + li button').focus();
  expect(await told()).toBe('Delete');
  change();
  expect(await told()).toBe(text);
});

it('one row after the other goes, and then the dialog that nothing had opened', async () => {
  show(rows);
  find('li button').focus();
  for (const next of ['Two', 'Three']) {
    find('li').remove();
    expect(await told()).toBe(next);
  }
  const dialog = document.body.appendChild(document.createElement('dialog'));
  dialog.innerHTML = '<button>OK</button>';
  dialog.querySelector('button')!.focus();
  expect(await told()).toBe('OK');
  dialog.remove();
  expect(await told()).toBe('List');
});

it('a button that is switched off while it works has the focus again', async () => {
  const button = find('main button') as HTMLButtonElement;
  button.focus();
  button.blur();
  button.disabled = true;
  expect(await told()).toBe(null);
  button.disabled = false;
  expect(await told()).toBe('Next');
});
