/** Another tab has changed what is stored under the key: this one would go on for a user who has left. Gives what ends the watch. */
export function restartWhenChangedElsewhere(key: string): () => void {
  const listen = (event: StorageEvent) => {
    if (event.key === key && event.newValue !== event.oldValue) window.location.reload();
  };
  window.addEventListener('storage', listen);
  return () => window.removeEventListener('storage', listen);
}
