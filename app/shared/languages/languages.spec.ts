import { Languages, loadTable, tableNow, type Table, type TranslationKey } from './languages';

const en = tableNow('en')!;
const keys = Object.keys(en) as TranslationKey[];
const placeholders = (text: string) => (text.match(/{{.*?}}|%1\$s/g) ?? []).sort();

describe('the languages', () => {
  it('come in the order in which they are offered', () => {
    expect(Languages.join()).toBe(
      'en,pt,ru,sv,th,zh-hant,ar,de,es,fr,ja,ko,pl,zh-hans,it,ro,nl,fi,cs,hu,tr,nb,sk,bg',
    );
  });

  it('have an English text for each key, in order, with its blanks', () => {
    // "_" stands before digits and letters: the lower-case forms have that order.
    const inOrder = [...keys].sort((a, b) => (a.toLowerCase() < b.toLowerCase() ? -1 : 1));
    expect(keys).toHaveLength(715);
    expect(keys).toEqual(inOrder);
    expect(keys.filter((key) => !/^[ -~]+$/.test(en[key]))).toEqual([]);
    expect(keys.filter((key) => /^ | $|  /.test(en[key])).map((key) => en[key])).toEqual([
      ' spaces left',
      'Back to ',
      'No surveys have been added yet.  Please check back later.',
      "By clicking 'Accept' you are agreeing to the ",
      'View the ',
      'Connecting with ',
    ]);
    const named = keys.flatMap((key) => placeholders(en[key])).filter((mark) => mark !== '%1$s');
    expect(new Set(named).size).toBe(16);
  });

  it.each(Languages)('%s has the English keys in order, and their placeholders', async (code) => {
    const table: Table = await loadTable(code);
    expect(tableNow(code)).toBe(table);
    expect(Object.keys(table)).toEqual(keys);
    const wrong = keys.filter(
      (key) => table[key] && `${placeholders(table[key])}` !== `${placeholders(en[key])}`,
    );
    expect(wrong).toEqual([]);
  });
});
