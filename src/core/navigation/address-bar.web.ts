export const addressBar = {
  read: (): string | undefined => {
    const { pathname, search, hash } = window.location;
    return pathname + search + hash;
  },
  write: (address: string): void => window.history.replaceState(window.history.state, '', address),
};
