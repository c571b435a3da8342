import { Fragment } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { OfflineQuote, OfflineQuoteLine } from '@/core/domain/bookings/offline-booking';
import { money } from '@/core/format/display';
import { orDash } from '@/core/format/words';
import { Divider, FactRow } from '@/core/ui/cards/fact-row';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { agreedText, quoteLines } from './offline-form-rules';

interface QuoteBreakdownProps {
  quote: OfflineQuote;
  currency: string;
  collected: number;
}

/** How the price comes about, and what is left to pay. */
export function QuoteBreakdown({ quote, currency, collected }: QuoteBreakdownProps) {
  const lines = quoteLines(quote);
  const isGroup = lines.length > 1;
  const total = amountOf(quote.totalAmount);
  const price = (amount: Parameters<typeof money>[0]) => money(amount, currency);
  return (
    <View style={styles.rows}>
      {lines.map((line, index) =>
        isGroup ? (
          <View key={index} style={styles.line}>
            <Text style={styles.room}>{`${index + 1}. ${line.roomType || 'Room'}`}</Text>
            <LineRows line={line} currency={currency} />
            <FactRow label="With GST" value={price(line.totalAmount)} />
          </View>
        ) : (
          <Fragment key={index}>
            <LineRows line={line} currency={currency} />
          </Fragment>
        ),
      )}
      {isGroup && <FactRow label="Room charges (all)" value={price(quote.subtotal)} />}
      <FactRow
        label={quote.taxPercent ? `GST (${quote.taxPercent}%)` : 'GST'}
        value={price(quote.taxAmount)}
      />
      <Divider />
      <FactRow label="Total" value={price(total)} strong />
      <FactRow label="Collected" value={price(collected)} />
      <FactRow label="Balance at property" value={price(Math.max(0, total - collected))} strong />
      {isGroup && (
        <Text style={styles.hint}>
          The amount collected is split across the linked bookings by their totals.
        </Text>
      )}
      <Text style={styles.hint}>
        Hotel rate: no platform markup or commission. Confirmed straight away; the rooms leave online
        availability.
      </Text>
    </View>
  );
}

function LineRows({ line, currency }: { line: OfflineQuoteLine; currency: string }) {
  const agreed = agreedText(line, currency);
  return (
    <>
      <FactRow
        label={`${orDash(line.numRooms)} room × ${orDash(line.nightsCount)} night`}
        value={`${money(line.nightlyRate, currency)}/night`}
      />
      {!!agreed && <Text style={styles.agreed}>{agreed}</Text>}
      <FactRow label="Room charges" value={money(line.subtotal, currency)} />
    </>
  );
}

const styles = StyleSheet.create({
  rows: { gap: 8 },
  line: {
    gap: 6,
    padding: 12,
    borderWidth: 1,
    borderColor: THEME.colors.border,
    borderRadius: THEME.borderRadius.md,
  },
  room: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  agreed: { fontSize: 13, lineHeight: 19, color: TONE_COLORS.warning.text },
  hint: { fontSize: 13, lineHeight: 19, color: THEME.colors.textSecondary },
});
