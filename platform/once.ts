import { records, type World } from './world';

const doneRecords = records(() => new Map<string, unknown>());

/**
 * Does the work only the first time that somebody sends this key; a repeat gets the first result, whatever else it
 * holds. `scope` says who asks for what, so that nobody meets another's key. A failed attempt leaves the key free.
 */
export function once<Result>(
  world: World,
  scope: readonly string[],
  key: string | undefined,
  work: () => Result,
): Result {
  if (!key) return work();
  const done = doneRecords(world);
  const name = JSON.stringify([...scope, key]);
  if (!done.has(name)) done.set(name, work());
  return done.get(name) as Result;
}
