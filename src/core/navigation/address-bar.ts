/** Only a browser shows the address of the app. */
export const addressBar = {
  /** Where the app was opened. */
  opened: undefined as string | undefined,
  write: (_address: string): void => {},
};
