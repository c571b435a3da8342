/**
 * Remembers the address the page loaded with; later writes replace the current history entry,
 * keeping its state.
 */
const { pathname, search, hash } = window.location;

export const addressBar = {
  opened: pathname + search + hash,
  write: (address: string): void => window.history.replaceState(window.history.state, '', address),
};
