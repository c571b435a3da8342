import { use, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { dayAndTime, label, money } from '@/core/format/display';
import { factLine } from '@/core/format/words';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { FillsRow } from '@/core/ui/cards/record-card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import type { UpiClaim } from '../../core/records/till';
import { CLAIM_TONE, claimPlace, claimProblem } from './upi-claim-rules';

/** The amount and the UTR are what one looks for in the bank's app: large, and to be copied. */
export function ClaimCard({ claim, children }: { claim: UpiClaim; children?: ReactNode }) {
  const { status, amount, utr, order, createdAt, payeeSnapshot, rejectReason, reviewedAt } = claim;
  const problem = status === 'pending' ? claimProblem(claim) : null;
  const place = [claimPlace(claim), `sent ${dayAndTime(createdAt)}`];
  return (
    <Card style={[styles.card, use(FillsRow) && styles.fills]}>
      <View style={styles.facts}>
        <View style={styles.head}>
          <Text {...heading(2)} selectable style={styles.amount}>
            {money(amount)}
          </Text>
          <Pill large text={label(status)} tone={CLAIM_TONE[status] ?? 'neutral'} />
        </View>
        <Text selectable style={styles.utr}>{`UTR ${utr}`}</Text>
        <Text style={styles.caption}>{factLine(order && `Order ${order.orderNumber}`, ...place)}</Text>
        {!!payeeSnapshot?.upiId && <Text style={styles.caption}>{`Paid to ${payeeSnapshot.upiId}`}</Text>}
        {status === 'rejected' && !!rejectReason && (
          <Text style={styles.caption}>{`Reason: ${rejectReason}`}</Text>
        )}
        {!!reviewedAt && <Text style={styles.caption}>{`Reviewed ${dayAndTime(reviewedAt)}`}</Text>}
      </View>
      {problem && (
        <View style={styles.problem}>
          <Notice tone="danger" title="Don’t approve" message={problem} />
        </View>
      )}
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: THEME.spacing.sm },
  fills: { flexGrow: 1 },
  facts: { flexGrow: 1, gap: 2 },
  head: { flexDirection: 'row', alignItems: 'center', gap: THEME.spacing.sm },
  amount: { flex: 1, fontSize: 26, lineHeight: 32, fontWeight: '800', color: THEME.colors.text },
  utr: {
    marginBottom: 4,
    fontFamily: 'monospace',
    fontSize: 18,
    lineHeight: 26,
    fontWeight: '700',
    color: THEME.colors.text,
  },
  caption: { fontSize: 14, lineHeight: 20, color: THEME.colors.textSecondary },
  // The card has its own space below the notice.
  problem: { marginBottom: -THEME.spacing.md },
});
