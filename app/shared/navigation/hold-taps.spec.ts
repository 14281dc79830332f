import { holdTaps } from './hold-taps';

/** A browser counts a pointer's clicks, and none of a key. */
const byPointer = { bubbles: true, cancelable: true, detail: 1 };

it('keeps taps off what has just come, but no keys, and leaves the focus where it is', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  document.body.innerHTML = '<section><button>Vote</button></section><button>Back</button>';
  const [vote, back] = document.querySelectorAll('button');
  const clicked: (string | null)[] = [];
  document.body.onclick = ({ target }) => clicked.push((target as Element).textContent);
  const tap = (target: Element) => {
    const movesFocus = target.dispatchEvent(new MouseEvent('mousedown', byPointer));
    target.dispatchEvent(new MouseEvent('click', byPointer));
    return movesFocus;
  };
  const section = document.querySelector('section')!;
  holdTaps(section);
  vi.advanceTimersByTime(300);
  // Its rows have changed their places once more.
  holdTaps(section);
  vi.advanceTimersByTime(300);
  expect([tap(vote!), tap(back!), clicked]).toEqual([false, true, ['Back']]);
  vote!.click();
  vi.advanceTimersByTime(100);
  tap(vote!);
  expect(clicked).toEqual(['Back', 'Vote', 'Vote']);
});
