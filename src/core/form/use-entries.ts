import { hashKey } from '@tanstack/react-query';
import { useState } from 'react';

const isSame = (one: unknown, other: unknown) => Object.is(one, other) || hashKey([one]) === hashKey([other]);

/** Whether a record holds all of what was wanted. */
export function holds<Wanted extends object>(record: Wanted, wanted: Partial<Wanted>): boolean {
  return keysOf(wanted).every((name) => isSame(record[name], wanted[name]));
}

const keysOf = <Value extends object>(value: Value) => Object.keys(value) as (keyof Value)[];

/** New values for some fields; a function where they build on what stands there, which may be newer than the screen. */
export type Change<Entries> = Partial<Entries> | ((now: Entries) => Partial<Entries>);

/**
 * What stands in a form: what was typed, and in all other fields what `from` holds by now: the server's latest, or the
 * defaults of something new. Typing the old value back counts as not edited.
 */
export function useEntries<Entries extends object>(from: Entries) {
  const [typed, setTyped] = useState<Partial<Entries>>({});
  const edited = Object.fromEntries(
    keysOf(typed)
      .filter((name) => !isSame(typed[name], from[name]))
      .map((name) => [name, typed[name]]),
  ) as Partial<Entries>;
  // What `from` has caught up with must not come back when that changes again.
  if (keysOf(edited).length < keysOf(typed).length) setTyped(edited);
  return {
    entries: { ...from, ...edited },
    edited,
    edit: (change: Change<Entries>) =>
      setTyped((current) => ({
        ...current,
        ...(typeof change === 'function' ? change({ ...from, ...current }) : change),
      })),
    clear: () => setTyped({}),
  };
}
