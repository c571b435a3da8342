import { useRouter } from 'expo-router';
import { useEffect, useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { LEAVE_QUESTION } from '@/core/form/leave-question';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import type { Check } from '@/core/query/agreed';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import { opsService } from '../../core/ops-service';
import type { StockCount, StockCountInput, StockItem, StockLocation } from '../../core/records/stock';
import { useStockKeys } from '../stock-queries';
import { countDraft } from './count-draft';
import { hasCounts, type TypedCounts } from './count-rules';
import { createCountStore, useTyped } from './typed-counts';

export type CountedStock = Reading<[StockLocation[], StockItem[]]>;

export const CLEARED = 'The figures you typed for this location will be cleared.';

interface CountEntries {
  locationId: string;
  counts: TypedCounts;
  notes: string;
}

export type CountFormState = ReturnType<typeof useKeyedForm<unknown, CountEntries, StockCount | null>>;

interface CountFormOptions {
  /** Where the counting starts, unless the phone has ended the app in the middle of it. */
  startsAt: string;
  /** Those that can be counted. */
  locationIds: string[];
  check: () => Check;
}

/** One stock take, which ends with this screen, or with a step to another location. */
export function useCountForm(query: CountedStock, { startsAt, locationIds, check }: CountFormOptions) {
  const { propertyId, userId, context } = useOpenProperty();
  const { businessDate } = context;
  const router = useRouter();
  const [draft] = useState(() => countDraft(userId ?? '', propertyId));
  // Figures stay where they were counted, whatever happens to the list of locations.
  const [restored] = useState(() => draft.restore(businessDate, locationIds));
  const [{ sent, ...start }] = useState(
    () => restored ?? { locationId: startsAt, counts: {}, notes: '', sent: null },
  );
  const form: CountFormState = useKeyedForm<unknown, CountEntries, StockCount | null>(query, start, {
    target: ['stock', propertyId, 'count'],
    prefix: 'count',
    restored: sent
      ? {
          key: sent.idempotencyKey,
          entries: start,
          send: (idempotencyKey) => post({ ...sent, idempotencyKey }),
        }
      : undefined,
    failed: 'Not posted',
    check,
    refresh: useStockKeys().refreshAll,
    onDone(posted) {
      if (posted) {
        const { countNumber, lines, varianceValue } = posted;
        showAlert(
          `Stock take ${countNumber} posted`,
          `${lines.length} item(s), difference ${money(varianceValue)}.`,
        );
      }
      leave(() => backOrAreaHome(router));
    },
  });
  // The form gets the figures when they are reviewed. One that waits for its answer has them from before.
  const [store] = useState(() =>
    createCountStore(form.entries.counts, (itemId, text) => draft.add({ counts: { [itemId]: text } })),
  );
  const hasTyped = useTyped(store, ({ counts }) => hasCounts(counts));
  const leave = useAskBeforeLeaving(
    hasTyped && !form.submission.unanswered ? { ...LEAVE_QUESTION, message: CLEARED } : null,
    draft.drop,
  );

  async function post(count: StockCountInput) {
    draft.add({ sent: count });
    const posted = await opsService.postStockCount(propertyId, count);
    draft.drop();
    return posted;
  }

  const { locationId, notes } = form.entries;
  const isSent = form.sentKey !== undefined;
  useEffect(() => {
    if (hasTyped) draft.add({ businessDate, locationId, notes, ...(!isSent && { sent: null }) });
  }, [draft, hasTyped, businessDate, locationId, notes, isSent]);

  return { form, store, post, discard: draft.drop, isFromBefore: restored !== null };
}
