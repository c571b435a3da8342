import { unfinishedStorage } from '@/core/session/storage';

/** What is written to, from the general to the particular: ['folio', folioId, 'payment']. */
export type Target = readonly (string | number)[];

const kept = new Map<string, unknown>();
/** The names of those that are on the phone too, and until when they count. */
const stored = new Map<string, number>();
const listeners = new Set<() => void>();

const nameOf = (userId: string, target: Target) => JSON.stringify([userId, ...target]);

function changed() {
  listeners.forEach((listener) => listener());
}

/** For `useLastingState`. */
export function listen(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/**
 * What has to outlive the screen that sent it: the key of an attempt without an answer, and whatever its repeat needs.
 * For one user and target, until it is dropped: signing out or a session that expires leaves it, as the same user may come
 * back to it. Where money moves, the phone stores it too.
 */
export const keptAttempts = {
  /** The caller names the type: each target is kept by one form alone. */
  get<Kept>(userId: string, target: Target): Kept | undefined {
    const name = nameOf(userId, target);
    return (stored.get(name) ?? Infinity) > Date.now() ? (kept.get(name) as Kept | undefined) : undefined;
  },

  keep<Kept>(userId: string, target: Target, attempt: Kept): void {
    kept.set(nameOf(userId, target), attempt);
    changed();
  },

  /** Also for when the phone ends the app, for so many milliseconds. Nothing may be sent before it is stored. */
  store(userId: string, target: Target, attempt: object, duration: number): Promise<void> {
    const until = Date.now() + duration;
    stored.set(nameOf(userId, target), until);
    keptAttempts.keep(userId, target, attempt);
    return unfinishedStorage.put(userId, target, attempt, until);
  },

  /** At the start, before anybody can do again what they had begun. Never fails. */
  async restore(): Promise<void> {
    for (const [userId, target, attempt, until] of await unfinishedStorage.all()) {
      const name = nameOf(userId, target);
      if (!stored.has(name)) stored.set(name, until);
      if (!kept.has(name)) kept.set(name, attempt);
    }
    changed();
  },

  drop(userId: string, target: Target): void {
    const name = nameOf(userId, target);
    if (stored.delete(name)) void unfinishedStorage.put(userId, target);
    if (kept.delete(name)) changed();
  },

  /** As when the app ends. */
  dropAll(): void {
    stored.clear();
    kept.clear();
    changed();
  },
};
