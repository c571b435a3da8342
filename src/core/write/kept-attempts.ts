/** What is written to, from the general to the particular: ['folio', folioId, 'payment']. */
export type Target = readonly (string | number)[];

const kept = new Map<string, unknown>();
const listeners = new Set<() => void>();

const nameOf = (userId: string, target: Target) => JSON.stringify([userId, ...target]);

function changed() {
  listeners.forEach((listener) => listener());
}

/** For `useKept`. */
export function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * What has to outlive the screen that sent it: the key of an attempt without an answer, and whatever its repeat needs.
 * In memory only, for one user and target, until it is dropped: signing out or a session that
 * expires leaves it, as the same user may come back to it.
 */
export const keptAttempts = {
  /** The caller names the type: each target is kept by one form alone. */
  get: <Kept>(userId: string, target: Target) => kept.get(nameOf(userId, target)) as Kept | undefined,

  keep<Kept>(userId: string, target: Target, attempt: Kept): void {
    kept.set(nameOf(userId, target), attempt);
    changed();
  },

  drop(userId: string, target: Target): void {
    if (kept.delete(nameOf(userId, target))) changed();
  },

  dropAll(): void {
    kept.clear();
    changed();
  },
};
