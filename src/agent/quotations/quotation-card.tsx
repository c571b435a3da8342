/*
 * Shows one quotation in full on a pressable card: client, hotel, status, dates, party and total.
 * The badge's look comes from getStatusBadge and the amount from quoteTotal, so the card decides
 * neither itself. It keeps no state, and a press is left to the parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quoteTotal } from '@/core/domain/bookings/quotation-rules';
import { formatCurrency } from '@/core/format/currency';
import { orDash } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { getStatusBadge } from './quotation-rules';

export function QuotationCard({ quotation, onPress }: { quotation: Quotation; onPress: () => void }) {
  const { clientName, hotelName, status, checkInDate, checkOutDate, nightsCount } = quotation;
  // The children are mentioned if there are any: 4 adults and 2 children read "4 Adults, 2 Kids",
  // while 0 or a missing number leaves that part out. Nights and adults are shown regardless, by
  // way of orDash.
  const { numAdults, numChildren, currency } = quotation;
  return (
    <RecordCard
      title={clientName}
      caption={hotelName}
      right={<Badge label={status} variant={getStatusBadge(status)} />}
      onPress={onPress}
    >
      <Text
        style={opsStyles.line}
      >{`📅 ${checkInDate} → ${checkOutDate} (${orDash(nightsCount)} nights)`}</Text>
      <Text style={THEME.typography.body}>
        {`👥 ${orDash(numAdults)} Adults${numChildren ? `, ${numChildren} Kids` : ''}`}
      </Text>
      <View style={styles.foot}>
        <View style={styles.total}>
          <Text style={pageStyles.factLabel}>Client Proposal Value</Text>
          <Text style={styles.amount}>{formatCurrency(quoteTotal(quotation), currency)}</Text>
        </View>
        <Text style={styles.details}>View Details →</Text>
      </View>
    </RecordCard>
  );
}

/**
 * The total takes the free width, which pushes the details link to the right edge. Tabular figures
 * give the digits of the amount equal width.
 */
const styles = StyleSheet.create({
  foot: { flexDirection: 'row', alignItems: 'flex-end', gap: 12, marginTop: 10 },
  total: { flex: 1 },
  amount: { ...opsStyles.title, fontSize: 17, lineHeight: 24, fontVariant: ['tabular-nums'] },
  details: { fontSize: 13, fontWeight: '600', color: THEME.colors.accentHover },
});
