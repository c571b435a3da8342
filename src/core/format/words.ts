/** "1 night", "2 nights"; a count that is missing is 0. */
export const counted = (count: number | string | null | undefined, one: string, many = `${one}s`): string =>
  `${count ?? 0} ${count === 1 ? one : many}`;

/** A figure or text as it stands; a dash for one that is missing. */
export const orDash = (value: number | string | null | undefined): number | string =>
  value || value === 0 ? value : '—';

/** Goes into a new line as a whole. */
export const unbroken = (text: string): string => text.replaceAll(' ', '\u00a0');

/** A reference such as "TLV-6D8J3H" as one word. Not for a text that users copy: nothing is found by it. */
export const unbrokenCode = (code: string): string => code.replaceAll('-', '\u2011');

/** "In 09:02 · Worked 7h 35m", which breaks only between the facts. */
export const factLine = (...facts: (string | false | null)[]): string =>
  facts
    .filter((fact) => typeof fact === 'string')
    .map(unbroken)
    .join('\u00a0· ');

// A collator for each comparison, as `localeCompare` makes, would take a phone long for a long list.
const collator = new Intl.Collator(undefined, { numeric: true });

/** The order of names and room numbers, "2" before "10". Dates are compared with `<`. */
export const byText = (one: string, other: string): number => collator.compare(one, other);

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
