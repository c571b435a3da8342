let isRestarting = false;

/**
 * Another tab has changed what is stored under the key: this one would go on for a user who has left. Gives what ends the
 * watch, as does the next one.
 */
export function restartWhenChangedElsewhere(key: string): () => void {
  const listen = (event: StorageEvent) => {
    if (event.key !== key || event.newValue === event.oldValue) return;
    isRestarting = true;
    window.location.reload();
  };
  window.addEventListener('storage', listen);
  return () => window.removeEventListener('storage', listen);
}

/** The browser asks, in its own words, before it leaves the page. */
export function askBeforeReload(): () => void {
  const ask = (event: BeforeUnloadEvent) => !isRestarting && event.preventDefault();
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}
