import { useState } from 'react';
import { addDaysIso, shortDate } from '@/core/format/display';
import { LoadedList } from '@/core/query/loaded-list';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Notice } from '@/core/ui/cards/notice';
import { Segmented } from '@/core/ui/fields/segmented';
import { Pager } from '@/core/ui/screen/pager';
import { OpsGate } from '@/ops/core/ops-gate';
import { useFreshContext, useOpenProperty } from '@/ops/core/ops-provider';
import { shiftsQuery } from '@/ops/fnb/money/till-queries';
import { dayReportQuery } from '@/ops/fnb/reports/day-report-query';
import { ShiftCard } from '@/ops/fnb/reports/shift-card';

const ALL = '';
const PERIODS = [
  { value: 'latest', label: 'Latest' },
  { value: 'date', label: 'By date' },
] as const;

export default function ShiftsScreen() {
  return (
    <OpsGate screen="shifts">
      <Shifts />
    </OpsGate>
  );
}

/** The history of the outlets' tills. */
function Shifts() {
  const open = useOpenProperty();
  useFreshContext();
  const { businessDate } = open.context;
  const [outletId, setOutletId] = useState(ALL);
  const [date, setDate] = useState<string | null>(null);
  const outlets = useCurrentQuery(dayReportQuery(open)).data?.outlets;
  const shifts = useCurrentQuery(shiftsQuery(open, { outletId: outletId || null, date }));

  return (
    <LoadedList
      query={shifts}
      failed="Could not load shifts"
      title="Cashier shifts"
      subtitle={date ? shortDate(date) : 'Latest 50'}
      top={
        <>
          {outlets && outlets.length > 1 && (
            <Segmented
              options={[
                { value: ALL, label: 'All outlets' },
                ...outlets.map((outlet) => ({ value: outlet.outletId, label: outlet.name })),
              ]}
              value={outletId}
              onChange={setOutletId}
            />
          )}
          <Segmented
            options={PERIODS}
            value={date ? 'date' : 'latest'}
            onChange={(period) => setDate(period === 'date' ? (date ?? businessDate) : null)}
          />
          {date && (
            <Pager
              label={shortDate(date)}
              previousTitle="‹"
              previousSpoken="Previous day"
              onPrevious={() => setDate(addDaysIso(date, -1))}
              nextTitle="›"
              nextSpoken="Next day"
              onNext={date < businessDate ? () => setDate(addDaysIso(date, 1)) : null}
            />
          )}
        </>
      }
      items={shifts.data}
      keyOf={({ id }) => id}
      listKey={`${outletId} ${date}`}
      renderItem={(shift) => <ShiftCard shift={shift} outlets={outlets} inHistory />}
      empty={
        <Notice
          title="No shifts"
          message={date ? 'No till was opened on this date.' : 'No till has been opened yet.'}
        />
      }
    />
  );
}
