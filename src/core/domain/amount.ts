/** An amount as the platform sends it: some replies carry decimal texts, so never add or compare it unread. */
export type Amount = number | string;

/** The amount as a number; one that is missing or unreadable counts as 0. */
export function amountOf(value: Amount | null | undefined): number {
  const amount = Number(value ?? 0);
  return Number.isFinite(amount) ? amount : 0;
}

/** In whole paise, in which amounts are added and compared: 0.1 and 0.2 make 0.3 only there. */
export const paiseOf = (value: Amount | null | undefined) => Math.round(amountOf(value) * 100);

/** The amount as a number, and null where there is none: a price of 0 is a price. */
export function givenAmount(value: Amount | null | undefined): number | null {
  if (value == null || value === '') return null;
  const amount = Number(value);
  return Number.isFinite(amount) ? amount : null;
}
