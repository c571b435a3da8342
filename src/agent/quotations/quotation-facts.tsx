/*
 * Draws one quotation as a set of cards: its status, stay, room, client, price and terms. Each
 * card takes the whole quotation and picks its own fields, so the cards don't depend on one
 * another and share only the styles at the end. Amounts come from `agentQuoteAmounts` and the
 * cancellation wording from `quotationTerms`; the cards decide just what to show, what to leave
 * out and how a gap reads. The one action is the button that leads from a converted quotation to
 * its booking.
 */
import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { Quotation } from '@/core/domain/bookings/quotation';
import { agentQuoteAmounts, quoteRef } from '@/core/domain/bookings/quotation-rules';
import { mealPlanLabel } from '@/core/domain/hotels/meal-plans';
import { formatCurrency } from '@/core/format/currency';
import { formatDate } from '@/core/format/dates';
import { orDash } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { Pill } from '@/core/ui/cards/pill';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { getStatusBadge, quotationTerms } from './quotation-rules';

interface QuotationProps {
  quotation: Quotation;
}

/**
 * The row for the share link goes once the quotation is rejected, even if the link has an expiry
 * date. The booking box needs both the status and the id, because the route is built from
 * `convertedBookingId`.
 */
export function StatusCard({ quotation }: QuotationProps) {
  const router = useRouter();
  const { status, validUntil, invitationExpiry, convertedBookingId } = quotation;
  return (
    <Card>
      <View style={styles.row}>
        <View style={styles.fill}>
          <Text style={pageStyles.factLabel}>Proposal Status</Text>
          <Text selectable style={THEME.typography.h2}>
            {quoteRef(quotation)}
          </Text>
        </View>
        <Badge label={status} variant={getStatusBadge(status)} size="medium" />
      </View>
      <Divider />
      <FactRow label="Valid Until:" value={validUntil ? formatDate(validUntil) : 'N/A'} />
      {!!invitationExpiry && status !== 'rejected' && (
        <FactRow label="Share link valid until:" value={formatDate(invitationExpiry)} />
      )}
      {status === 'converted' && !!convertedBookingId && (
        <View style={[styles.box, { backgroundColor: TONE_COLORS.success.background }]}>
          <Text style={[styles.strong, { color: TONE_COLORS.success.text }]}>✓ Live Booking Made</Text>
          <Button
            title="View booking"
            variant="secondary"
            size="sm"
            onPress={() => router.navigate(`/(agent)/bookings/${convertedBookingId}`)}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * Both dates appear just as the quotation holds them, while `StatusCard` passes its dates through
 * `formatDate`.
 */
export function StayCard({ quotation }: QuotationProps) {
  const { hotelName, checkInDate, checkOutDate, nightsCount } = quotation;
  const { numAdults, numChildren } = quotation;
  // Missing and 0 both give an empty text, so 2 adults alone read "2 Adults", and with 3 children
  // "2 Adults, 3 Children".
  const children = numChildren ? `, ${numChildren} Children` : '';
  return (
    <Card title="Stay & Property Information">
      <FactRow label="Hotel Property:" value={hotelName || '—'} whole />
      <FactRow label="Check-In Date:" value={checkInDate} />
      <FactRow label="Check-Out Date:" value={checkOutDate} />
      <FactRow label="Duration:" value={`${orDash(nightsCount)} Nights`} />
      <FactRow label="Guests:" value={`${orDash(numAdults)} Adults${children}`} />
    </Card>
  );
}

/**
 * Everything here hangs on `roomType`: without it the card shows its fallback sentence and no
 * price, even if a base amount is there.
 */
export function RoomCard({ quotation }: QuotationProps) {
  const { roomType, numRooms, nightsCount, mealPlan, currency } = quotation;
  // Compared with null below and not tested for truth, so a base of 0 is still shown with its
  // caption. Null hides both.
  const { b2bBase } = agentQuoteAmounts(quotation);
  return (
    <Card title="Room Configuration">
      {roomType ? (
        <View style={styles.box}>
          <View style={styles.row}>
            <Text style={[styles.strong, styles.fill]}>{roomType}</Text>
            {b2bBase !== null && <Text style={styles.strong}>{formatCurrency(b2bBase, currency)}</Text>}
          </View>
          <Text style={THEME.typography.body}>
            {`Qty: ${numRooms ?? 1} room(s) • ${orDash(nightsCount)} night(s)`}
          </Text>
          {!!mealPlan && <Text style={THEME.typography.body}>Meal Plan: {mealPlanLabel(mealPlan)}</Text>}
          {b2bBase !== null && (
            <Text style={THEME.typography.caption}>B2B base for the stay (your cost)</Text>
          )}
        </View>
      ) : (
        <Text style={THEME.typography.body}>No room details on this quotation.</Text>
      )}
    </Card>
  );
}

/**
 * The name row is always there and a missing email becomes a dash, while phone and notes take no
 * space at all when they are empty.
 */
export function ClientCard({ quotation: { clientName, clientEmail, clientPhone, notes } }: QuotationProps) {
  return (
    <Card title="Client Information">
      <FactRow label="Client Name:" value={clientName} whole />
      <FactRow label="Email:" value={clientEmail || '—'} whole />
      {!!clientPhone && <FactRow label="Phone:" value={clientPhone} />}
      {!!notes && (
        <View style={styles.box}>
          <Text style={styles.strong}>Agent Notes:</Text>
          <Text style={THEME.typography.body}>{notes}</Text>
        </View>
      )}
    </Card>
  );
}

/**
 * Nothing is added up here: the rows show what `agentQuoteAmounts` returns, in the order of the
 * sum from base to total. Margin and discount appear only above 0, as their signs are written into
 * the text and a row of "+0" or "-0" would tell nothing.
 */
export function PriceCard({ quotation }: QuotationProps) {
  // `gstPercent` and `gst` can each be null on their own. With 18 the label reads "Taxes & GST
  // (18%)", with null the bracket is left out, and 0 still reads "(0%)". The plus sign goes only
  // before a known amount.
  const { b2bBase, markup, subtotal, gstPercent, gst, discount, total } = agentQuoteAmounts(quotation);
  // Takes null too, so the rows that are always drawn need no check of their own; `formatCurrency`
  // decides how a missing amount reads.
  const money = (amount: number | null) => formatCurrency(amount, quotation.currency);
  return (
    <Card title="Financial Summary">
      {b2bBase !== null && <FactRow label="B2B base (your cost)" value={money(b2bBase)} />}
      {!!markup && markup > 0 && (
        <FactRow label="Commercial Margin" value={`+${money(markup)}`} tone="accent" />
      )}
      <FactRow label="Subtotal (before GST)" value={money(subtotal)} />
      <FactRow
        label={`Taxes & GST${gstPercent === null ? '' : ` (${gstPercent}%)`}`}
        value={`${gst === null ? '' : '+'}${money(gst)}`}
      />
      {!!discount && discount > 0 && (
        <FactRow label="Discount Applied" value={`-${money(discount)}`} tone="success" />
      )}
      <Divider />
      <FactRow label="Total Quotation Value" value={money(total)} strong />
    </Card>
  );
}

/**
 * The source pill, the deadline and the minimum stay are null when there is nothing to say, and
 * each then drops out without leaving a gap.
 */
export function TermsCard({ quotation }: QuotationProps) {
  const { title, tone, deadline, text, source, minStay } = quotationTerms(quotation);
  // One tone gives both colours, so background and text stay a matching pair. The colour is
  // renamed because `text` is already the wording of the policy.
  const { background, text: color } = TONE_COLORS[tone];
  return (
    <Card title="🛡️ Cancellation Policy & Terms" right={source && <Pill text={source} />}>
      <View style={[styles.box, { backgroundColor: background }]}>
        <View style={styles.row}>
          <Text style={[styles.strong, styles.fill, { color }]}>{title}</Text>
          {deadline && <Text style={[styles.deadline, { color }]}>{deadline}</Text>}
        </View>
        <Text style={THEME.typography.body}>{text}</Text>
      </View>
      {minStay && <Text style={THEME.typography.body}>ℹ️ {minStay}</Text>}
    </Card>
  );
}

/**
 * `box` has a neutral background. Where a tone is wanted it must come after `box` in the style
 * array, since the later style wins. `fill` takes the width left over in a row and so pushes the
 * badge, price or deadline to the edge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  fill: { flex: 1 },
  strong: { ...THEME.typography.bodyMedium, lineHeight: 20, fontWeight: '700' },
  deadline: { fontSize: 12, fontWeight: '600' },
  box: {
    gap: 4,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
});
