/** "1 night", "2 nights" */
export const counted = (count: number | string, one: string, many = `${one}s`): string =>
  `${count} ${count === 1 ? one : many}`;

/** Goes into a new line as a whole. */
export const unbroken = (text: string): string => text.replaceAll(' ', '\u00a0');

/** "In 09:02 · Worked 7h 35m", which breaks only between the facts. */
export const factLine = (...facts: (string | false | null)[]): string =>
  facts
    .filter((fact) => typeof fact === 'string')
    .map(unbroken)
    .join('\u00a0· ');

/** Whether what was typed, blanks included, stands in one of the texts. An empty search finds everything. */
export function isFound(search: string, texts: readonly (string | null | undefined)[]): boolean {
  if (!search.trim()) return true;
  const wanted = search.toLowerCase();
  return texts.some((text) => text?.toLowerCase().includes(wanted));
}

interface Named {
  firstName?: string | null;
  lastName?: string | null;
}

/** First and last name, as far as they are known. */
export const personName = ({ firstName, lastName }: Named): string =>
  [firstName, lastName]
    .map((name) => name?.trim())
    .filter(Boolean)
    .join(' ');
