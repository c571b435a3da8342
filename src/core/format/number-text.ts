/**
 * The number that a text is as a whole; nothing for an empty text or one with anything else in it. "1,200" cut off at the
 * comma would sell a room for 1.
 */
export function numberOf(text: string): number | null {
  if (!/^\s*-?(\d+\.?\d*|\.\d+)\s*$/.test(text)) return null;
  const number = Number(text);
  return Math.abs(number) <= Number.MAX_SAFE_INTEGER ? number : null;
}

/** A count, typed in digits alone; nothing for a text that holds anything else or lies outside the bounds. */
export function wholeNumber(text: string, min = 0, max = Number.MAX_SAFE_INTEGER): number | null {
  const digits = text.trim();
  const number = Number(digits);
  return /^\d+$/.test(digits) && number >= min && number <= max ? number : null;
}

/**
 * The number that a text begins with, for fields that allow words after it: "120 per night". Nothing when digits follow
 * after a comma or a blank: "4,500" would sell a room for 4.
 */
export function leadingNumberOf(text: string): number | null {
  const match = /^\s*([+-]?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?)(.*)/is.exec(text);
  const [, number = '', rest = ''] = match ?? [];
  const value = Number(number || NaN);
  return Math.abs(value) <= Number.MAX_SAFE_INTEGER && !/^(,|\s+\d)/.test(rest) ? value : null;
}

/** What stays of a percentage while it is typed. A comma is the point: dropped, "1,8" would be 18 %. */
export const percentText = (typed: string): string => typed.replaceAll(',', '.').replace(/[^0-9.]/g, '');

const GROUPED = /^-?[1-9]\d{0,2}(,\d{2,3})*,\d{3}(?![\d,])/;

/**
 * A typed number without the commas that group its digits, as in "1,00,000". Any other comma stays, so that "249,50" is
 * refused: many keyboards have a comma for the decimal point, and the price would be 24950.
 */
export const ungrouped = (typed: string): string =>
  typed.trim().replace(GROUPED, (digits) => digits.replaceAll(',', ''));

// Amounts of money are typed as the app prints them: "28,784".

export const moneyOf = (typed: string): number | null => numberOf(ungrouped(typed));

/** For fields that allow words after the amount: "4,500 per night". */
export const leadingMoneyOf = (typed: string): number | null => leadingNumberOf(ungrouped(typed));

/** Why an amount is refused that is nothing but a number to whoever typed it: "249,50" or "4 500". */
export function separatorIssue(typed: string): string | null {
  return /\d\s*,|\d\s+\d/.test(ungrouped(typed))
    ? 'Enter the amount without commas or blanks, for example 4500 or 249.50.'
    : null;
}

/** "1,200" and "1 200": cut off, they would sell a room for 1. */
export const hasSeparator = (text: string) =>
  leadingNumberOf(text) === null && !Number.isNaN(parseFloat(text));
