import { derived } from '.';

it('a derived value is worked out anew only when an input is another one', () => {
  const state = { list: [3, 1, 2], text: 'a' };
  const work = vi.fn((list: number[], text: string) => list.map((item) => text + item));
  const value = derived(() => [state.list, state.text], work);
  expect(value()).toEqual(['a3', 'a1', 'a2']);
  expect(value()).toBe(value());
  state.list = [1];
  expect(value()).toEqual(['a1']);
  state.text = 'b';
  expect(value()).toEqual(['b1']);
  expect(work).toHaveBeenCalledTimes(3);
});
