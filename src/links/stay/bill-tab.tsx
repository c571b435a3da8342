import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { money, shortDate } from '@/core/format/display';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { usePull } from '@/core/query/use-pull';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { useGuestQuery } from './open-stay';
import type { StayFrame } from './stay-frame';
import type { GuestBill } from './stay-records';
import { hasBalance } from './stay-rules';
import { guestStayService } from './stay-service';

interface BillTabProps {
  frame: StayFrame;
  /** The guest has left: no night comes on the bill any more. */
  isOver: boolean;
}

export function BillTab({ frame, isOver }: BillTabProps) {
  const bill = useGuestQuery('bill', guestStayService.bill, { refetchInterval: 30_000 });
  return (
    <OpsScreen
      {...frame}
      notice={refreshFailure(bill, 'Could not load your bill', LinkLoadError)}
      {...usePull(bill.refetch)}
    >
      <Loaded query={bill} failed="Could not load your bill" quiet Failure={LinkLoadError}>
        {(data) => <Bill bill={data} isOver={isOver} />}
      </Loaded>
    </OpsScreen>
  );
}

function Bill({ bill, isOver }: { bill: GuestBill; isOver: boolean }) {
  const { folio, lines } = bill;
  if (!folio) return <Notice title="Your bill opens at check-in" />;
  // A balance in the guest's favour has the same minus as the credits.
  const amount = (value: number | string) => money(value, folio.currency).replace('-', '−');
  const owes = hasBalance(bill);
  return (
    <View style={styles.cards}>
      <Card>
        <View accessible>
          <Text style={styles.number}>{`Bill ${folio.folioNumber}`}</Text>
          <Text style={[styles.balance, { color: TONE_COLORS[owes ? 'danger' : 'success'].text }]}>
            {amount(folio.balance)}
          </Text>
          <Text style={styles.caption}>
            {`${owes ? 'To pay' : 'Nothing to pay'}${isOver ? '' : ' so far'}`}
          </Text>
        </View>
      </Card>
      <Card>
        {lines.length === 0 && <Text style={styles.description}>No charges yet.</Text>}
        {lines.map(({ description, date, amount: value, credit }, index) => (
          <View key={index} accessible style={styles.line}>
            <View style={styles.what}>
              <Text numberOfLines={2} style={styles.description}>
                {description}
              </Text>
              <Text style={styles.date}>{shortDate(date)}</Text>
            </View>
            <Text style={[styles.amount, credit && styles.credit]}>
              {credit ? `−${amount(value)}` : amount(value)}
            </Text>
          </View>
        ))}
        <Divider />
        <FactRow label="Charges" value={amount(folio.charges)} />
        {/* A zero stands without the minus. */}
        <FactRow label="Paid & credits" value={amount(-amountOf(folio.credits) || 0)} tone="success" />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  number: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  balance: { fontSize: 34, lineHeight: 44, fontWeight: '700', fontVariant: ['tabular-nums'] },
  caption: { ...THEME.typography.body, fontSize: 15, fontWeight: '600' },
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  what: { flex: 1, minWidth: 0 },
  description: { fontSize: 15, lineHeight: 21, color: THEME.colors.text },
  date: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  amount: { fontSize: 15, fontWeight: '600', fontVariant: ['tabular-nums'], color: THEME.colors.text },
  credit: { color: TONE_COLORS.success.text },
});
