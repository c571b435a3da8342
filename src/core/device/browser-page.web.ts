/**
 * Another tab has changed what is stored under the key: this one would go on for a user who has left. Gives what ends the
 * watch, as does the next one.
 */
export function restartWhenChangedElsewhere(key: string): () => void {
  const listen = (event: StorageEvent) => {
    if (event.key !== key || event.newValue === event.oldValue) return;
    window.location.reload();
  };
  window.addEventListener('storage', listen);
  return () => window.removeEventListener('storage', listen);
}

/** Waits for its turn, but no longer than that many milliseconds: a tab that was put to sleep may never end its own. */
export async function oneTabAtATime<Result>(
  work: () => Promise<Result>,
  longestWait: number,
): Promise<Result> {
  // Browsers have locks only on secure pages.
  if (!navigator.locks) return work();

  let endTurn = () => {};
  const turn = new Promise<void>((resolve) => (endTurn = resolve));
  await new Promise<void>((start) => {
    const timer = setTimeout(start, longestWait);
    const hold = () => {
      clearTimeout(timer);
      start();
      return turn;
    };
    navigator.locks.request('talvor', hold).catch(start);
  });
  try {
    return await work();
  } finally {
    // What this tab has stored reaches the others a few milliseconds late.
    setTimeout(endTurn, 100);
  }
}
