/** The records of a list that an earlier reading of it didn't have. */
export function addedSince<Item extends { id: string }>(before: readonly Item[], now: readonly Item[]) {
  const known = new Set(before.map(({ id }) => id));
  return now.filter(({ id }) => !known.has(id));
}
