/*
 * Sums up one quotation as a pressable card with client, hotel, status, dates and total. The total
 * comes from quoteTotal, not from a field read here, and is formatted in the quotation's own
 * currency.
 */
import { Text } from 'react-native';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quoteTotal } from '@/core/domain/bookings/quotation-rules';
import { formatCurrency } from '@/core/format/currency';
import { Badge } from '@/core/ui/cards/badge';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';

export function RecentQuotationCard({ quotation, onPress }: { quotation: Quotation; onPress: () => void }) {
  // Accepted is the one status with a success badge; the others, converted included, get the info
  // one.
  const { clientName, hotelName, status, checkInDate, checkOutDate, currency } = quotation;
  return (
    <RecordCard
      title={clientName}
      caption={hotelName}
      right={<Badge label={status} variant={status === 'accepted' ? 'success' : 'info'} />}
      onPress={onPress}
    >
      <Text style={opsStyles.line}>{`📅 ${checkInDate} → ${checkOutDate}`}</Text>
      <Text style={[opsStyles.line, { fontWeight: '700' }]}>
        {formatCurrency(quoteTotal(quotation), currency)}
      </Text>
    </RecordCard>
  );
}
