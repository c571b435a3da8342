/** A browser keeps what was picked in the page's memory only. */
export function deletePickedCopy(_uri: string): void {}
