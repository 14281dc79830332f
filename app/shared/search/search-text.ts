/** Letters that are no plain one with an accent. */
const LETTERS: Record<string, string> = {
  ø: 'o',
  ł: 'l',
  đ: 'd',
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
    .replace(/[øłđßæœı]/g, (letter) => LETTERS[letter]!);
}

export function withoutMarkup(html: string | null | undefined): string {
  return (html ?? '').replace(/<[^>]*>/g, '');
}

/**
 * Finds records by any of their texts:
 *
 *   const isFound = searchOver((person: Person) => [person.getFullName(), person.company]);
 *   people.filter(isFound(this.search));
 *
 * The texts of a record are read once: one that changes comes as a new object.
 */
export function searchOver<T extends object>(
  textsOf: (record: T) => readonly (string | null | undefined)[],
): (wanted: string) => (record: T) => boolean {
  const known = new WeakMap<T, string>();
  const textOf = (record: T) => {
    let text = known.get(record);
    if (text === undefined) {
      // The search field holds one line: nothing typed there runs on into the next text.
      text = searchText(textsOf(record).join('\n'));
      known.set(record, text);
    }
    return text;
  };
  return (wanted) => {
    const text = searchText(wanted);
    return text ? (record) => textOf(record).includes(text) : () => true;
  };
}

/** Whether any value of a record, however deep, holds a text that came from `searchText()`. */
export function isHeldIn(value: unknown, text: string): boolean {
  if (typeof value === 'string' || typeof value === 'number') {
    return searchText(String(value)).includes(text);
  }
  return !!value && Object.values(value).some((part) => isHeldIn(part, text));
}
