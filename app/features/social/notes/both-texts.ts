/**
 * What becomes of a text that was changed here and on another device: nothing of either may go. Where both have changed the
 * same words, one text stands behind the other, with `between` in the middle.
 */
export function bothTexts(between: string) {
  return (...texts: (string | null | undefined)[]): string => {
    const [before, own, latest] = texts.map((text) => text ?? '') as [string, string, string];
    if (own.includes(latest.trim())) return own;
    if (latest.includes(own.trim())) return latest;
    // What was changed here stands between the words that both have at the start and at the end.
    let start = 0;
    while (start < before.length && before[start] === own[start]) start++;
    const rest = Math.min(before.length, own.length) - start;
    let same = 0;
    while (same < rest && before.at(-1 - same) === own.at(-1 - same)) same++;
    const end = before.length - same;
    if (same > 0 && latest.startsWith(before.slice(0, end))) {
      return own.slice(0, own.length - same) + latest.slice(end);
    }
    if (start > 0 && latest.endsWith(before.slice(start))) {
      return latest.slice(0, latest.length - before.length + start) + own.slice(start);
    }
    return `${latest}${between}${own}`;
  };
}
