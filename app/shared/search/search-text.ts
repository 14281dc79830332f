/** Letters that are no plain one with an accent. */
const LETTERS: Record<string, string> = {
  ø: 'o',
  ł: 'l',
  đ: 'd',
  ð: 'd',
  þ: 'th',
  ß: 'ss',
  æ: 'ae',
  œ: 'oe',
  ı: 'i',
};

/** A text as searches compare it, the typed one like the records' own: "soren" finds Søren. */
export function searchText(text: string | null | undefined): string {
  const lower = (text ?? '').toLowerCase();
  // Most names have none of this, and ten thousand are searched at once.
  if (!/[\u0080-\uffff]/.test(lower)) return lower;
  return lower
    .normalize('NFD')
    .replace(/\p{M}/gu, '')
    .replace(/[øłđðþßæœı]/g, (letter) => LETTERS[letter]!);
}

/** "oneil smith" finds O’Neil-Smith. Without its "&", "R&D" would find many a word with "rd". */
function withoutMarks(text: string): string {
  return text.replace(/[.,/#!$%^*;:{}=\-_'’~()`]/g, '');
}

/** What a rich text says: "R&amp;D" is found by "r&d", and nothing by "href" or "nbsp". */
export function withoutMarkup(html: string | null | undefined): string {
  const text = (html ?? '').replace(/<[^>]*>/g, '');
  if (!/&[#\w]+;/.test(text)) return text;
  return new DOMParser().parseFromString(text, 'text/html').body.textContent;
}

/** "and", in the page's language. */
function joiningWord(): string {
  const words = new Intl.ListFormat(document.documentElement.lang || undefined);
  return searchText(words.format(['', '']).trim());
}

export type Texts = readonly (string | null | undefined)[];

/**
 * Finds records that hold each typed word, in whichever of their texts: "lee acme" finds Ann Lee of Acme.
 *
 *   const isFound = searchOver((person: Person) => [person.getFullName(), person.company]);
 *   people.filter(isFound(this.search.text));
 *
 * The texts of a record are read once: one that changes comes as a new object.
 */
export function searchOver<T extends object>(
  textsOf: (record: T) => Texts,
): (typed: string) => (record: T) => boolean {
  const known = new WeakMap<T, string>();
  const textOf = (record: T) => {
    let text = known.get(record);
    if (text === undefined) {
      // No word runs on into the next text.
      text = withoutMarks(searchText(textsOf(record).join('\n')));
      known.set(record, text);
    }
    return text;
  };
  return (typed) => {
    const words = withoutMarks(searchText(typed)).split(/\s+/).filter(Boolean);
    // "Food & drink" and "Food and drink" find each other.
    const joining = ['&', joiningWord()];
    const telling = words.filter((word) => !joining.includes(word));
    const wanted = telling.length > 0 ? telling : words;
    return (record) => wanted.every((word) => textOf(record).includes(word));
  };
}

/** What attendees may see of a record, by the event's record of its visible fields: none until that is known. */
export function shownTexts<K extends string>(
  record: Partial<Record<K, string | null>>,
  keys: readonly K[],
  fields: Partial<Record<K, boolean>> | undefined,
): Texts {
  return keys.filter((key) => fields?.[key]).map((key) => withoutMarkup(record[key]));
}
