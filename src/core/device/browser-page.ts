const nothing = () => {};

/** Only a browser has several tabs. */
export const restartWhenChangedElsewhere = (_key: string) => nothing;
export const oneTabAtATime = <Result>(work: () => Promise<Result>, _longestWait: number) => work();
