import { useRouter } from 'expo-router';
import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockCount } from '../../core/records/stock';
import { LEAVE_QUESTION } from '@/core/form/leave-question';
import { useStockKeys } from '../stock-queries';
import { hasCounts, type TypedCounts } from './count-rules';
import { createCountStore, useTyped } from './typed-counts';

export const CLEARED = 'The figures you typed for this location will be cleared.';

interface CountEntries {
  locationId: string;
  counts: TypedCounts;
  notes: string;
}

export type CountFormState = ReturnType<typeof useKeyedForm<unknown, CountEntries, StockCount | null>>;

/** One stock take, which ends with this screen, or with a step to another location. */
export function useCountForm(query: Reading<unknown>, startsAt: string) {
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  // Figures stay where they were counted, whatever happens to the list of locations.
  const [locationId] = useState(startsAt);
  const form: CountFormState = useKeyedForm<unknown, CountEntries, StockCount | null>(
    query,
    { locationId, counts: {}, notes: '' },
    {
      target: ['stock', propertyId, 'count'],
      prefix: 'count',
      failed: 'Not posted',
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
    },
  );
  // The form gets the figures when they are reviewed. One that waits for its answer has them from before.
  const [store] = useState(() => createCountStore(form.entries.counts));
  const hasTyped = useTyped(store, ({ counts }) => hasCounts(counts));
  const leave = useAskBeforeLeaving(
    hasTyped && !form.submission.unanswered ? { ...LEAVE_QUESTION, message: CLEARED } : null,
  );
  return { form, store };
}
