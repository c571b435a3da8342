/** Only a browser shows the address of the app. */
export const addressBar = {
  read: (): string | undefined => undefined,
  write: (_address: string): void => {},
};
