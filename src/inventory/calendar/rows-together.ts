import type { ScrollView } from 'react-native';

/** A row counts as at rest after so many milliseconds without a move. */
const REST = 80;

/** Keeps rows of the same days at the same days: where one comes to rest, the others follow. */
export class RowsTogether {
  private readonly rows = new Set<ScrollView>();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(public offset = 0) {}

  join(row: ScrollView | null): (() => void) | undefined {
    if (!row) return;
    this.rows.add(row);
    return () => this.rows.delete(row);
  }

  moved(row: ScrollView | null, offset: number): void {
    clearTimeout(this.timer);
    // Those that follow report it too.
    if (Math.abs(offset - this.offset) < 1) return;
    this.timer = setTimeout(() => {
      this.offset = offset;
      for (const other of this.rows) {
        if (other !== row) other.scrollTo({ x: offset, animated: false });
      }
    }, REST);
  }
}
