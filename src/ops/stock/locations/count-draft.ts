import { addToDraft, deleteDraft, readDraft } from '@/core/device/drafts';
import type { StockCountInput } from '../../core/records/stock';
import { hasCounts, type TypedCounts } from './count-rules';

/** A stock take as the phone keeps it for when it ends the app. */
export interface CountDraft {
  locationId: string;
  counts: TypedCounts;
  notes: string;
  /** What has gone out and got no answer, with its key. */
  sent: StockCountInput | null;
}

interface Change extends Partial<CountDraft> {
  businessDate?: string;
}

/**
 * One for each property. A line is added for each change, as there can be hundreds of figures. It begins with its line break:
 * the one before may have been cut off when the phone ended the app.
 */
export function countDraft(userId: string, propertyId: string) {
  const name = `stock-take-${propertyId}`;
  const drop = () => deleteDraft(userId, name);
  return {
    drop,
    add: (change: Change) => addToDraft(userId, name, `\n${JSON.stringify(change)}`),
    /** Null, and nothing is left of it, unless it was typed on this business date, at a location that can be counted. */
    restore(businessDate: string, locationIds: readonly string[]): CountDraft | null {
      const draft = draftFrom(readDraft(userId, name), businessDate);
      if (draft && (draft.sent || locationIds.includes(draft.locationId))) return draft;
      drop();
      return null;
    },
  };
}

/** The text may have damaged lines, or be from another version of the app. */
export function draftFrom(text: string, today: string): CountDraft | null {
  const changes = text.split('\n').map(changeIn);
  const counts: TypedCounts = Object.assign({}, ...changes.map((change) => change.counts));
  const { businessDate, locationId, notes, sent = null }: Change = Object.assign({}, ...changes);
  const isWhole =
    typeof locationId === 'string' &&
    typeof notes === 'string' &&
    Object.values(counts).every((figure) => typeof figure === 'string') &&
    (sent === null || (typeof sent.idempotencyKey === 'string' && Array.isArray(sent.lines)));
  if (!isWhole || businessDate !== today || !hasCounts(counts)) return null;
  return { locationId, counts, notes, sent };
}

function changeIn(line: string): Change {
  try {
    return JSON.parse(line) ?? {};
  } catch {
    return {};
  }
}
