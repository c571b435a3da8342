import { addToDraft, deleteDraft, readDraft } from './drafts';

/** Of a screen's parts, by their names. */
export type Heights = Readonly<Partial<Record<string, number>>>;

const NAME = 'part-heights';

/** As the user last saw them on this phone. */
export function readHeights(userId: string): Heights {
  try {
    const heights: unknown = JSON.parse(readDraft(userId, NAME));
    return Object.fromEntries(
      Object.entries(heights ?? {}).filter(([, height]) => typeof height === 'number'),
    );
  } catch {
    return {};
  }
}

export function writeHeights(userId: string, heights: Heights): void {
  deleteDraft(userId, NAME);
  addToDraft(userId, NAME, JSON.stringify(heights));
}
