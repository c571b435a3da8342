interface Counted {
  data: unknown;
  errorUpdateCount: number;
}

/** " (3)" behind the name of a tab. A list that could not be read has no count, as "(0)" would say that it is empty. */
export const tabCount = ({ data, errorUpdateCount }: Counted, count = 0): string =>
  data === undefined && errorUpdateCount > 0 ? '' : ` (${count})`;
