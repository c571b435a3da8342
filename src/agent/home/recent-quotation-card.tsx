import { Text } from 'react-native';
import type { Quotation } from '@/core/domain/quotation';
import { quoteTotal } from '@/core/domain/quotation-rules';
import { formatCurrency } from '@/core/format/currency';
import { Badge } from '@/core/ui/badge';
import { opsStyles } from '@/core/ui/ops-styles';
import { RecordCard } from '@/core/ui/record-card';

export function RecentQuotationCard({ quotation, onPress }: { quotation: Quotation; onPress: () => void }) {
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
