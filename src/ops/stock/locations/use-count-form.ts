import { useRouter } from 'expo-router';
import { useState } from 'react';
import { showAlert } from '@/core/device/alert';
import type { Form } from '@/core/form/use-form';
import { useKeyedForm } from '@/core/form/use-keyed-form';
import { money } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useAskBeforeLeaving } from '@/core/navigation/use-ask-before-leaving';
import type { Reading } from '@/core/query/reading';
import { useOpenProperty } from '../../core/ops-provider';
import type { StockCount } from '../../core/records/stock';
import { leaveQuestion } from '../leave-question';
import { useStockKeys } from '../stock-queries';
import { hasCounts, type TypedCounts } from './count-rules';

export const CLEARED = 'The figures you typed for this location will be cleared.';

interface CountEntries {
  locationId: string;
  counts: TypedCounts;
  notes: string;
}

export type CountFormState = Form<CountEntries, (key: string) => Promise<StockCount>>;

/** The figures of one stock take, which ends with this screen, or with a step to another location. */
export function useCountForm(query: Reading<unknown>, startsAt: string): CountFormState {
  // Figures stay where they were counted, whatever happens to the list of locations.
  const [locationId] = useState(startsAt);
  const { propertyId } = useOpenProperty();
  const router = useRouter();
  const form = useKeyedForm<unknown, CountEntries, StockCount>(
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
  const typed = hasCounts(form.entries.counts) ? form.entries.counts : {};
  const leave = useAskBeforeLeaving(leaveQuestion({ ...form, edited: typed }, CLEARED));
  return form;
}
