import { StyleSheet, Text, View } from 'react-native';
import { dayAndTime, money, shortDate, timeOfDay } from '@/core/format/display';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { CashierShift } from '../../core/records/till';
import { shiftSummary, tenderRows } from '../money/takings-rules';

interface ShiftCardProps {
  shift: CashierShift;
  outlets: readonly { outletId: string; name: string }[] | undefined;
  /** For a list over several dates, which also tells how the takings were paid. */
  inHistory?: boolean;
}

/** One till, from its opening to its count. */
export function ShiftCard({ shift, outlets = [], inHistory = false }: ShiftCardProps) {
  const { openedAt, closedAt, openingFloat, cashTaken, expectedCash, countedCash, notes } = shift;
  const { open, text, tone } = shiftSummary(shift, money);
  const when = inHistory ? dayAndTime : timeOfDay;
  const times = `${when(openedAt)} → ${closedAt ? when(closedAt) : 'still open'}`;
  const tenders = inHistory ? tenderRows(shift) : [];
  return (
    <RecordCard
      title={outlets.find(({ outletId }) => outletId === shift.outletId)?.name ?? 'Outlet'}
      right={<Pill text={text} tone={tone} />}
      caption={inHistory ? `Business date ${shortDate(shift.businessDate)} · ${times}` : times}
    >
      <View style={styles.cash}>
        <FactRow label="Float" value={money(openingFloat)} />
        <FactRow label="Cash taken" value={money(cashTaken)} />
        <FactRow label="Expected" value={money(expectedCash ?? 0)} />
        {!open && <FactRow label="Counted" value={money(countedCash ?? 0)} />}
      </View>
      {tenders.length > 0 && (
        <Text style={styles.tenders}>
          {tenders.map(({ label, amount }) => `${label} ${money(amount)}`).join(' · ')}
        </Text>
      )}
      {!!notes && <Text style={opsStyles.line}>{inHistory ? `Note: ${notes}` : notes}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  cash: { gap: 2, marginTop: 8 },
  tenders: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary, marginTop: 8 },
});
