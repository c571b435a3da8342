import { StyleSheet, Text, View } from 'react-native';
import type { StayPricing } from '@/core/domain/booking';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { CheckoutCard } from './checkout-card';
import { priceSummary, type SummaryLine } from './pricing-summary-rules';

interface PricingSummaryProps {
  /** The last price of the stay; without one nothing is shown. */
  calculation: StayPricing | null | undefined;
  /** For a price that names none. */
  currency?: string;
  isAgent?: boolean;
}

export function PricingSummary({ calculation, currency = 'USD', isAgent = false }: PricingSummaryProps) {
  if (!calculation) return null;
  const { lines, agent, total } = priceSummary(calculation, currency, isAgent);

  return (
    <CheckoutCard title="Price Summary (Authoritative)">
      {lines.map((line) => (
        <PriceRow key={line.label} {...line} />
      ))}
      {agent && (
        <View style={styles.agent}>
          <Text role="heading" style={styles.agentTitle}>
            B2B Commercials
          </Text>
          {agent.netRate !== undefined && <PriceRow label="Your Net Rate (B2B)" value={agent.netRate} />}
          {agent.markup !== undefined && <PriceRow label="Your Markup" value={agent.markup} accent />}
        </View>
      )}
      <View accessible style={styles.total}>
        <View style={[styles.row, styles.totalRow]}>
          <Text style={styles.totalLabel}>Total Payable</Text>
          <Text style={styles.totalValue}>{total}</Text>
        </View>
        <Text style={THEME.typography.caption}>Includes all taxes & applicable fees</Text>
      </View>
    </CheckoutCard>
  );
}

function PriceRow({ label, value, discount, oneLine, accent }: SummaryLine & { accent?: boolean }) {
  const tone = [discount && styles.discount, accent && styles.accent];
  return (
    <View accessible style={styles.row}>
      <Text numberOfLines={oneLine ? 1 : undefined} style={[styles.label, tone]}>
        {label}
      </Text>
      <Text style={[styles.value, tone]}>{value}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    justifyContent: 'space-between',
    gap: THEME.spacing.md,
  },
  label: { ...THEME.typography.body, flex: 1 },
  value: {
    fontSize: 14,
    lineHeight: 20,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    textAlign: 'right',
    color: THEME.colors.text,
  },
  discount: { fontWeight: '600', color: TONE_COLORS.success.text },
  accent: { fontWeight: '700', color: TONE_COLORS.accent.text },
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
  totalRow: { flexWrap: 'wrap', alignItems: 'center', columnGap: THEME.spacing.sm, rowGap: 0 },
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
