/*
 * Turns typed room numbers and ranges into a list without duplicates, or fails with a message for
 * the user.
 */
import { Failure } from '../http';

const AT_MOST = 200;

function expand(piece: string): string[] {
  // The letters may be repeated after the hyphen: "A08-A10" and "A08-10" both give A08, A09 and
  // A10, padded to the length of the first number.
  const [, letters = '', first, last] = /^([A-Za-z]*)(\d{1,9})\s*-\s*(?:\1)?(\d{1,9})$/.exec(piece) ?? [];
  if (!first || !last) {
    if (!/^[A-Za-z0-9-]{1,20}$/.test(piece)) throw new Failure(400, `“${piece}” is no room number.`);
    return [piece];
  }
  // Checked before the list is built, so a huge range costs nothing; "103-101" gives -1 and fails.
  const count = Number(last) - Number(first) + 1;
  if (count < 1 || count > AT_MOST) throw new Failure(400, `“${piece}” is no range of rooms.`);
  return Array.from(
    { length: count },
    (_, index) => letters + String(Number(first) + index).padStart(first.length, '0'),
  );
}

/** "101-103, 12A" names four rooms. */
export function roomNumbers(typed: string): string[] {
  const pieces = typed.split(',').map((piece) => piece.trim());
  const numbers = [...new Set(pieces.filter(Boolean).flatMap(expand))];
  if (numbers.length === 0) throw new Failure(400, 'Enter at least one room number.');
  if (numbers.length > AT_MOST) throw new Failure(400, `At most ${AT_MOST} rooms at a time.`);
  return numbers;
}
