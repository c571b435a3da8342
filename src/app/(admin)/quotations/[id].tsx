import { StyleSheet, Text, View } from 'react-native';
import { guestsText } from '@/admin/audit-rules';
import { AuditStatusCard } from '@/admin/audit-status-card';
import { auditTerms, detailTone, grandTotalOf } from '@/admin/quotations/audit-quotation-rules';
import { amountOf, givenAmount, type Amount } from '@/core/domain/amount';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { quoteRef } from '@/core/domain/bookings/quotation-rules';
import { quotationsService } from '@/core/domain/bookings/quotations-service';
import { formatCurrency } from '@/core/format/currency';
import { orDash, unbrokenCode } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { THEME } from '@/core/ui/theme';

export default function AdminQuotationDetailScreen() {
  const { id = '' } = useRouteTexts();
  const query = useCurrentQuery({
    queryKey: ['admin', 'quotation', id],
    queryFn: () => quotationsService.findOne(id),
    enabled: id !== '',
  });
  const { data } = query;

  return (
    <OpsScreen
      title={data ? `Quotation #${unbrokenCode(quoteRef(data))}` : 'Quotation'}
      subtitle={data?.hotelName || 'Quotation Audit'}
      notice={refreshFailure(query, 'Could not refresh this quotation')}
      {...usePull(query.refetch)}
    >
      <Loaded
        query={query}
        failed="Could not load this quotation"
        loading="Loading quotation proposal..."
        quiet
      >
        {(quotation) => (
          <View style={styles.cards}>
            <AuditStatusCard
              label="Quotation Status"
              reference={quoteRef(quotation)}
              status={quotation.status}
              tone={detailTone(quotation.status)}
            />
            <PeopleCards quotation={quotation} />
            <StayCards quotation={quotation} />
            <PriceCard quotation={quotation} />
          </View>
        )}
      </Loaded>
    </OpsScreen>
  );
}

function PeopleCards({ quotation }: { quotation: Quotation }) {
  const { agentName, agentCompany, agentEmail, clientName, clientEmail, clientPhone } = quotation;
  return (
    <>
      <Card title="Travel Agent Information" style={styles.lines}>
        <Text style={THEME.typography.body}>👤 {agentName || 'Partner Specialist'}</Text>
        <Text style={THEME.typography.body}>🏢 {agentCompany || 'Independent Agency'}</Text>
        {!!agentEmail && <Contact text={`✉️ ${agentEmail}`} />}
      </Card>
      <Card title="Client Information" style={styles.lines}>
        <Text style={THEME.typography.body}>👤 {clientName}</Text>
        {!!clientEmail && <Contact text={`✉️ ${clientEmail}`} />}
        {!!clientPhone && <Contact text={`📞 ${clientPhone}`} />}
      </Card>
    </>
  );
}

const Contact = ({ text }: { text: string }) => (
  <Text selectable style={THEME.typography.body}>
    {text}
  </Text>
);

function StayCards({ quotation }: { quotation: Quotation }) {
  const { hotelName, hotelAddress, roomType, mealPlan, checkInDate, checkOutDate } = quotation;
  const { nightsCount, numRooms } = quotation;
  const { title, text, minStay } = auditTerms(quotation);
  return (
    <>
      <Card title="Property & Accommodation" style={styles.lines}>
        <Text style={styles.strong}>{hotelName}</Text>
        {!!hotelAddress && <Text style={THEME.typography.body}>{hotelAddress}</Text>}
        <Divider />
        <FactRow label="Room Type" value={roomType || '—'} />
        <FactRow label="Meal Plan" value={mealPlan || 'Room Only'} />
        <FactRow label="Check-in" value={checkInDate} />
        <FactRow label="Check-out" value={checkOutDate} />
        <FactRow label="Stay Duration" value={`${orDash(nightsCount)} Nights, ${numRooms ?? 1} Room(s)`} />
        <FactRow label="Guests" value={guestsText(quotation)} />
      </Card>
      <Card title="Authoritative Stay Terms" style={styles.lines}>
        <Text style={styles.strong}>{title}</Text>
        <Text style={THEME.typography.body}>{text}</Text>
        {minStay && <Text style={THEME.typography.body}>{minStay}</Text>}
      </Card>
    </>
  );
}

function PriceCard({ quotation }: { quotation: Quotation }) {
  const { subtotalWithMarkup, roomPrice, gstPercent, gstAmount, discountAmount, currency } = quotation;
  const money = (amount: Amount | null | undefined) => formatCurrency(amount, currency);
  return (
    <Card title="Authoritative Financial Calculation">
      <FactRow label="Wholesale Room Rate" value={money(roomPrice)} />
      {givenAmount(subtotalWithMarkup) !== null && (
        <FactRow label="Subtotal (before GST)" value={money(subtotalWithMarkup)} />
      )}
      {amountOf(gstAmount) > 0 && (
        <FactRow label={`Taxes / GST (${gstPercent ?? 0}%)`} value={money(gstAmount)} />
      )}
      {amountOf(discountAmount) > 0 && (
        <FactRow label="Discount" value={`-${money(discountAmount)}`} tone="success" />
      )}
      <Divider />
      <FactRow label="Grand Client Quote Total" value={money(grandTotalOf(quotation))} strong />
    </Card>
  );
}

const styles = StyleSheet.create({
  cards: { gap: 12 },
  lines: { gap: 6 },
  strong: { ...THEME.typography.bodyMedium, fontWeight: '700' },
});
