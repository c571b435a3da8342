import { addToDraft, deleteDraft, readDraft } from './drafts';

const draftOf = (part: string) => `height-${part}`;

/** How high a part of a screen was when the user last saw it on this phone. */
export function knownHeight(userId: string, part: string): number | undefined {
  const height = readDraft(userId, draftOf(part));
  return height === '' ? undefined : Number(height);
}

export function keepHeight(userId: string, part: string, height: number): void {
  deleteDraft(userId, draftOf(part));
  addToDraft(userId, draftOf(part), String(height));
}
