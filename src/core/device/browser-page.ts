const nothing = () => {};

/** Only a browser has several tabs, and can reload its page. */
export const restartWhenChangedElsewhere = (_key: string) => nothing;
export const askBeforeReload = () => nothing;
