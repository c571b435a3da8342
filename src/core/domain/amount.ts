/** An amount as the platform sends it: some replies carry decimal texts, so never add or compare it unread. */
export type Amount = number | string;

/** The amount as a number; one that is missing or unreadable counts as 0. */
export function amountOf(value: Amount | null | undefined): number {
  const amount = Number(value ?? 0);
  return Number.isFinite(amount) ? amount : 0;
}
