import { searchOver, searchText } from './search-text';

it.each([
  ['Søren Lindqvist', 'soren lindqvist'],
  ['ŁUKASZ Đorđe', 'lukasz dorde'],
  ['Weiß, Æsa & Cœur', 'weiss, aesa & coeur'],
  ['ISPARTA İzmir Yıldız', 'isparta izmir yildiz'],
  // Typed in one piece or as a letter and its accent.
  ['Zoe\u0308 Zo\u00eb', 'zoe zoe'],
  [null, ''],
])('%s is searched as "%s"', (text, expected) => {
  expect(searchText(text)).toBe(expected);
});

it('finds a record by one of its texts, not by two that follow each other', () => {
  const isFound = searchOver(({ name, firm }: { name: string; firm?: string }) => [name, firm]);
  const people = [{ name: 'Zoë Lee', firm: 'Acme' }, { name: 'Bo' }];
  const find = (text: string) => people.filter(isFound(text)).map(({ name }) => name);
  expect(['zoe l', 'ACME', 'lee acme', ''].map(find)).toEqual([
    ['Zoë Lee'],
    ['Zoë Lee'],
    [],
    ['Zoë Lee', 'Bo'],
  ]);
});
