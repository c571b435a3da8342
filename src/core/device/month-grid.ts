/** The weeks of a month, Sunday first, as local midnights; null where a week reaches into another month. */
export function monthGrid(year: number, month: number): (Date | null)[][] {
  const blanks = new Date(year, month, 1).getDay();
  const days = new Date(year, month + 1, 0).getDate();
  const weeks = Math.ceil((blanks + days) / 7);
  return Array.from({ length: weeks }, (_week, week) =>
    Array.from({ length: 7 }, (_cell, weekday) => {
      const day = week * 7 + weekday - blanks + 1;
      return day >= 1 && day <= days ? new Date(year, month, day) : null;
    }),
  );
}
