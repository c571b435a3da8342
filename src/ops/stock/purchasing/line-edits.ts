/**
 * What was typed into the lines of a form, by their keys; null for a line that was taken out. An added line is whole,
 * and has its key in it.
 */
export type LineEdits<Line> = Readonly<Record<string, Partial<Line> | null>>;

/** The lines as they stand on the form: what the server holds by now, with what was typed. */
export function editedLines<Line extends { key: string }>(
  stored: readonly Line[],
  edits: LineEdits<Line>,
): Line[] {
  const isStored = new Set(stored.map(({ key }) => key));
  const isAdded = (edit: Partial<Line> | null): edit is Line =>
    edit?.key !== undefined && !isStored.has(edit.key);
  return [
    ...stored.flatMap((line) => {
      const edit = edits[line.key];
      return edit === null ? [] : [{ ...line, ...edit }];
    }),
    ...Object.values(edits).filter(isAdded),
  ];
}

/** The edits with one more; null takes the line out. */
export function withLine<Line extends { key: string }>(
  edits: LineEdits<Line>,
  key: string,
  change: Partial<Line> | null,
): LineEdits<Line> {
  return { ...edits, [key]: change && { ...edits[key], ...change } };
}
