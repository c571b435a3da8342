/** Only a browser has several tabs. */
export const restartWhenChangedElsewhere = (_key: string) => () => {};
