/** With a bed of its own, without one, or left to the hotel's rules. */
export type ChildBed = boolean | null;

export const CHILD_AGES = [5, 6, 7, 8, 9, 10, 11];

const DEFAULT_AGE = 5;

export const CHILD_BEDS: { label: string; value: ChildBed }[] = [
  { label: 'Auto', value: null },
  { label: 'With bed (CWB)', value: true },
  { label: 'No bed (CNB)', value: false },
];

/** Both lists with exactly one entry for each child. */
export function resizeChildLists(
  count: number,
  ages: readonly (number | null | undefined)[],
  beds: readonly (ChildBed | undefined)[],
): { ages: number[]; beds: ChildBed[] } {
  const length = Math.max(0, count);
  return {
    ages: Array.from({ length }, (_, child) => ages[child] ?? DEFAULT_AGE),
    beds: Array.from({ length }, (_, child) => beds[child] ?? null),
  };
}
