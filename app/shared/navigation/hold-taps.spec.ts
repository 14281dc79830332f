import { holdOpened, holdTaps } from './hold-taps';

let clicked: (string | null)[];
let back: HTMLElement;
let section: HTMLElement;
let vote: HTMLElement;

/** A browser counts a pointer's clicks in one place, and none of a key. */
function tap(target: Element, detail = 1): boolean {
  const byPointer = { bubbles: true, cancelable: true, detail };
  const movesFocus = target.dispatchEvent(new MouseEvent('mousedown', byPointer));
  target.dispatchEvent(new MouseEvent('click', byPointer));
  return movesFocus;
}

beforeEach(() => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  document.body.innerHTML = '<section><button>Vote</button></section><button>Back</button>';
  [vote, back] = document.querySelectorAll('button') as unknown as [HTMLElement, HTMLElement];
  section = document.querySelector('section')!;
  clicked = [];
  document.body.onclick = ({ target }) => clicked.push((target as Element).textContent);
});

it('keeps taps off what has just come, but no keys, and leaves the focus where it is', () => {
  holdTaps(section);
  vi.advanceTimersByTime(300);
  // Its rows have changed their places once more.
  holdTaps(section);
  vi.advanceTimersByTime(300);
  expect([tap(vote), tap(back), clicked]).toEqual([false, true, ['Back']]);
  vote.click();
  vi.advanceTimersByTime(100);
  tap(vote);
  expect(clicked).toEqual(['Back', 'Vote', 'Vote']);
});

it.each([
  ['at once', 50, 190, 1, []],
  ['at once', 50, 250, 1, ['Vote']],
  ['at once', 50, 250, 2, []],
  ['late', 1000, 390, 1, []],
  ['late', 1000, 410, 1, ['Vote']],
])(
  'lets who has opened something tap on: it came %s, after %d ms, the tap %d ms later, as number %d',
  (_, opening, aiming, count, expected) => {
    tap(back);
    clicked = [];
    vi.advanceTimersByTime(opening);
    holdOpened(section);
    vi.advanceTimersByTime(aiming);
    tap(vote, count);
    expect(clicked).toEqual(expected);
  },
);
