/** Only a browser needs this. */
export function addBrowserHabits(): void {}
