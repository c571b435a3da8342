import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { addDaysIso, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { Pager } from '@/core/ui/screen/pager';
import { OpsGate } from '@/ops/core/ops-gate';
import { useFreshContext, useOpenProperty } from '@/ops/core/ops-provider';
import { DayReport } from '@/ops/fnb/reports/day-report';
import { dayReportQuery } from '@/ops/fnb/reports/day-report-query';

const FAILED = 'Could not load the report';

export default function FnbDayScreen() {
  return (
    <OpsGate screen="fnb-day">
      <FnbDay />
    </OpsGate>
  );
}

/** What food and beverage have sold on one business date, and what still has to be put right. */
function FnbDay() {
  const open = useOpenProperty();
  useFreshContext();
  const [chosen, setChosen] = useState<string | null>(null);
  const report = useCurrentQuery(dayReportQuery(open, chosen));
  const isOpenDay = report.data?.isCurrentBusinessDate ?? false;
  const shown = chosen ?? report.data?.businessDate;
  // While a report is missing, the property knows which date is the last.
  const hasNext = !!shown && !isOpenDay && shown < open.context.businessDate;

  return (
    <OpsScreen
      title="F&B day report"
      subtitle={shown ? shortDate(shown) : open.property.name}
      top={
        <>
          <Pager
            label={shortDate(shown)}
            previousTitle="‹ Previous"
            onPrevious={shown ? () => setChosen(addDaysIso(shown, -1)) : null}
            nextTitle="Next ›"
            onNext={hasNext ? () => setChosen(addDaysIso(shown, 1)) : null}
          />
          {isOpenDay && <Text style={styles.open}>Current business date, still open</Text>}
        </>
      }
      notice={refreshFailure(report, FAILED)}
      {...usePull(report.refetch)}
    >
      <Loaded query={report} failed={FAILED} quiet>
        {(data) => <DayReport report={data} />}
      </Loaded>
    </OpsScreen>
  );
}

const styles = StyleSheet.create({
  open: { ...opsStyles.caption, marginTop: -6, marginBottom: 8, textAlign: 'center' },
});
