import { searchOver, searchText, withoutMarkup } from './search-text';

it.each([
  ['Søren Lindqvist', 'soren lindqvist'],
  ['ŁUKASZ Đorđe', 'lukasz dorde'],
  ['Guðrún Þorvaldsdóttir', 'gudrun thorvaldsdottir'],
  ['Weiß, Æsa & Cœur', 'weiss, aesa & coeur'],
  ['ISPARTA İzmir Yıldız', 'isparta izmir yildiz'],
  // Typed in one piece or as a letter and its accent.
  ['Zoe\u0308 Zo\u00eb', 'zoe zoe'],
  [null, ''],
])('%s is searched as "%s"', (text, expected) => {
  expect(searchText(text)).toBe(expected);
});

it('finds a record that holds each typed word, in whichever of its texts', () => {
  const isFound = searchOver(({ name, firm, about }: Record<string, string | undefined>) => [
    name,
    firm,
    withoutMarkup(about),
  ]);
  const people = [
    {
      name: 'Dr Zoë Lee',
      firm: 'Acme & Sons',
      about: '<a href="/x">Q&amp;A</a>&nbsp;&lt;live&gt;',
    },
    { name: 'Bo and Andy' },
  ];
  const find = (typed: string) => people.filter(isFound(typed)).map(({ name }) => name);
  for (const typed of [
    'zoe lee',
    ' Lee  ZOË',
    'dr zoe',
    'acme lee',
    'q&a <live>',
    'acme and sons',
  ]) {
    expect([typed, find(typed)]).toEqual([typed, ['Dr Zoë Lee']]);
  }
  expect(['leeacme', 'lee bo', 'l&e', 'href', 'nbsp'].flatMap(find)).toEqual([]);
  expect(['bo & andy', 'and', ' '].map((typed) => find(typed).length)).toEqual([1, 1, 2]);
});
