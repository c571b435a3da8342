/*
 * Draws the price card of the checkout. priceSummary chooses and formats everything; here the
 * lines become rows, followed by the agent's block and the total. The card keeps no state and does
 * no sums, so a new price passed in is all it needs to change.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { Card } from '@/core/ui/cards/card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { PriceRow } from '@/guest/price-row';
import { priceSummary } from './pricing-summary-rules';

interface PricingSummaryProps {
  /** The last price of the stay; without one nothing is shown. */
  calculation: StayPricing | null | undefined;
  /** For a price that names none. */
  currency?: string | null;
  /**
   * True isn't enough for the agent's block: the price must also carry a clientPrice.
   */
  isAgent?: boolean;
}

export function PricingSummary({ calculation, currency, isAgent = false }: PricingSummaryProps) {
  // Has to come before priceSummary, which reads the fields of the price at once.
  if (!calculation) return null;
  // The price's own currency goes first, then the prop, then dollars. An empty prop also ends in
  // dollars.
  const { lines, agent, total } = priceSummary(calculation, currency || 'USD', isAgent);

  // Each label is its row's key as well, so the labels of one summary have to differ. Either of
  // the agent's figures can be missing without hiding the other. `accessible` joins the total, its
  // label and the note into one element for a screen reader.
  return (
    <Card title="Price Summary (Authoritative)">
      {lines.map(({ label, value, oneLine, discount }) => (
        <PriceRow
          key={label}
          label={label}
          value={value}
          oneLine={oneLine}
          tone={discount ? 'success' : undefined}
        />
      ))}
      {agent && (
        <View style={styles.agent}>
          <Text {...heading(3)} style={styles.agentTitle}>
            B2B Commercials
          </Text>
          {agent.netRate !== undefined && <PriceRow label="Your Net Rate (B2B)" value={agent.netRate} />}
          {agent.markup !== undefined && <PriceRow label="Your Markup" value={agent.markup} tone="accent" />}
        </View>
      )}
      <View accessible style={styles.total}>
        <View style={styles.totalRow}>
          <Text style={styles.totalLabel}>Total Payable</Text>
          <Text style={styles.totalValue}>{total}</Text>
        </View>
        <Text style={THEME.typography.caption}>Includes all taxes & applicable fees</Text>
      </View>
    </Card>
  );
}

/**
 * The agent's block has a margin of -12 against a padding of 12, so its background reaches out on
 * both sides while its text stays in line with the rows above. The automatic left margin keeps the
 * total at the right edge, even when it wraps below its label.
 */
const styles = StyleSheet.create({
  agent: {
    gap: THEME.spacing.sm,
    padding: 12,
    marginHorizontal: -12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: TONE_COLORS.accent.background,
  },
  agentTitle: {
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: TONE_COLORS.accent.text,
  },
  total: { paddingTop: 12, borderTopWidth: 1, borderTopColor: THEME.colors.border },
  // An amount too long to stand beside its label goes below it.
  totalRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: THEME.spacing.sm },
  totalLabel: { fontSize: 16, lineHeight: 22, fontWeight: '700', color: THEME.colors.text },
  totalValue: {
    fontSize: 22,
    lineHeight: 28,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    marginLeft: 'auto',
    color: THEME.colors.primary,
  },
});
