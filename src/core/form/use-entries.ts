import { useState } from 'react';
import { isSame, mergeEdits } from './merge-edits';

/** Whether a record holds all of what was wanted. */
export function holds<Wanted extends object>(record: Wanted, wanted: Partial<Wanted>): boolean {
  return keysOf(wanted).every((name) => isSame(record[name], wanted[name]));
}

const keysOf = <Value extends object>(value: Value) => Object.keys(value) as (keyof Value)[];

function only<Value extends object>(value: Value, names: (keyof Value)[]): Partial<Value> {
  const picked: Partial<Value> = {};
  for (const name of names) picked[name] = value[name];
  return picked;
}

/** New values for some fields; a function where they build on what stands there, which may be newer than the screen. */
export type Change<Entries> = Partial<Entries> | ((now: Entries) => Partial<Entries>);

/** What was typed, and what the record held then. */
type Typed<Entries> = Partial<Record<keyof Entries, { before: unknown; mine: unknown }>>;

function typedInto<Entries extends object>(record: Entries, typed: Typed<Entries>): Entries {
  const merged = keysOf(typed).map((name) => [
    name,
    mergeEdits(typed[name]?.before, typed[name]?.mine, record[name]),
  ]);
  return { ...record, ...Object.fromEntries(merged) };
}

/**
 * What stands in a form: what was typed, and in all other fields what `from` holds by now: the server's latest, or the
 * defaults of something new. Typing the old value back counts as not edited.
 */
export function useEntries<Entries extends object>(from: Entries) {
  const [typed, setTyped] = useState<Typed<Entries>>({});
  const entries = typedInto(from, typed);
  const editedNames = keysOf(typed).filter((name) => !isSame(entries[name], from[name]));
  // What `from` has caught up with must not come back when that changes again.
  if (editedNames.length < keysOf(typed).length) setTyped(only<Typed<Entries>>(typed, editedNames));
  return {
    entries,
    edited: only(entries, editedNames),
    /** What was typed here, in a newer state of the record. */
    typedInto: (record: Entries) => typedInto(record, typed),
    edit: (change: Change<Entries>) =>
      setTyped((current) => {
        const edited = typeof change === 'function' ? change(typedInto(from, current)) : change;
        const changes = keysOf(edited).map((name) => [name, { before: from[name], mine: edited[name] }]);
        return { ...current, ...Object.fromEntries(changes) };
      }),
    clear: () => setTyped({}),
  };
}
