import { useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { RatePlan } from '@/core/domain/hotels/hotel';
import { formatCurrency } from '@/core/format/currency';
import { ChoiceCard, RadioMark } from '@/core/ui/fields/choice-card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { RatePlanBreakdownModal } from './rate-plan-breakdown';
import { activePlans, cancellationBadge, mealPlanBadge } from './room-rules';

interface RatePlanSelectorProps {
  /** The plans of one room category. */
  ratePlans: RatePlan[];
  selectedPlanId: string | undefined;
  onSelectPlan: (plan: RatePlan) => void;
  currency?: string;
  nightsCount?: number;
  checkInDate?: string;
  checkOutDate?: string;
  adults?: number;
  children?: number;
  numRooms?: number;
}

export function RatePlanSelector({
  ratePlans,
  selectedPlanId,
  onSelectPlan,
  currency = 'USD',
  nightsCount = 1,
  checkInDate,
  checkOutDate,
  adults = 2,
  children = 0,
  numRooms = 1,
}: RatePlanSelectorProps) {
  const [opened, setOpened] = useState<RatePlan | null>(null);
  const plans = activePlans(ratePlans);

  if (plans.length === 0) {
    return (
      <View style={styles.notice}>
        <Text aria-hidden style={styles.noticeMark}>
          ⚠️
        </Text>
        <Text style={styles.noticeText}>No active rate plan is currently available for this room.</Text>
      </View>
    );
  }

  return (
    <View style={styles.list}>
      <Text {...heading(3)} style={styles.title}>
        Select Rate Plan
      </Text>
      <View role="radiogroup" aria-label="Rate plans" style={styles.list}>
        {plans.map((plan) => (
          <PlanCard
            key={plan.id}
            plan={plan}
            selected={plan.id === selectedPlanId}
            currency={plan.currency || currency}
            nightsCount={nightsCount}
            onSelect={() => onSelectPlan(plan)}
            onOpenBreakdown={checkInDate && checkOutDate ? () => setOpened(plan) : undefined}
          />
        ))}
      </View>
      {!!checkInDate && !!checkOutDate && (
        <RatePlanBreakdownModal
          visible={opened !== null}
          ratePlan={opened}
          checkInDate={checkInDate}
          checkOutDate={checkOutDate}
          {...{ adults, children, numRooms }}
          onClose={() => setOpened(null)}
          onSelectAndContinue={onSelectPlan}
        />
      )}
    </View>
  );
}

interface PlanCardProps {
  plan: RatePlan;
  selected: boolean;
  currency: string;
  nightsCount: number;
  onSelect: () => void;
  onOpenBreakdown?: () => void;
}

function PlanCard({ plan, selected, currency, nightsCount, onSelect, onOpenBreakdown }: PlanCardProps) {
  const { fontScale } = useWindowDimensions();
  const meals = mealPlanBadge(plan.mealPlan);
  const cancellation = cancellationBadge(plan.cancellationPolicy);
  const pricePerNight = amountOf(plan.pricePerNight);
  const price = formatCurrency(pricePerNight, currency);
  const stayPrice = formatCurrency(pricePerNight * nightsCount, currency);
  const spoken = [
    plan.name,
    plan.description,
    pricePerNight !== 0 && `${price} a night`,
    pricePerNight !== 0 && nightsCount > 1 && `${stayPrice} for ${nightsCount} nights`,
    meals.text,
    cancellation.text,
  ];
  return (
    <ChoiceCard
      chosen={selected}
      spokenLabel={spoken.filter(Boolean).join(', ')}
      onPress={onSelect}
      footer={
        onOpenBreakdown && (
          <Pressable
            role="button"
            aria-label={`View Daily Rate Breakdown & Stay Policy, ${plan.name}`}
            onPress={onOpenBreakdown}
            style={({ pressed }) => [styles.link, pressed && styles.pressed]}
          >
            <Text style={styles.linkText}>📊 View Daily Rate Breakdown & Stay Policy →</Text>
          </Pressable>
        )
      }
    >
      <View style={styles.head}>
        <RadioMark chosen={selected} />
        <View style={[styles.names, { flexBasis: 88 * fontScale }]}>
          <Text style={[styles.name, selected && styles.selectedName]}>{plan.name}</Text>
          {!!plan.description && <Text style={styles.description}>{plan.description}</Text>}
        </View>
        {pricePerNight !== 0 && (
          <View style={styles.prices}>
            <Text style={styles.price}>{price}</Text>
            <Text style={styles.priceNote}>/ night</Text>
            {nightsCount > 1 && <Text style={styles.stayPrice}>{`${stayPrice} (${nightsCount}n)`}</Text>}
          </View>
        )}
      </View>
      <View style={styles.badges}>
        <Text style={styles.badge}>{`${meals.mark} ${meals.text}`}</Text>
        <Text style={[styles.badge, cancellation.refundable ? styles.refundable : styles.final]}>
          {`${cancellation.mark} ${cancellation.text}`}
        </Text>
      </View>
    </ChoiceCard>
  );
}

const styles = StyleSheet.create({
  notice: {
    alignItems: 'center',
    gap: THEME.spacing.xs,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.dangerBg,
  },
  noticeMark: { fontSize: 20 },
  noticeText: { ...THEME.typography.bodyMedium, textAlign: 'center' },
  list: { gap: 10 },
  title: {
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.6,
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
  },
  pressed: { opacity: 0.6 },
  head: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 4 },
  // With large type the price moves below the name.
  names: { flexGrow: 1, flexShrink: 1, gap: 2 },
  name: { fontSize: 15, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  selectedName: { color: THEME.colors.accentHover },
  description: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  prices: { alignItems: 'flex-end', marginLeft: 'auto' },
  price: { fontSize: 17, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  priceNote: { fontSize: 12, lineHeight: 17, color: THEME.colors.textSecondary },
  stayPrice: { fontSize: 12, lineHeight: 17, fontWeight: '600', color: THEME.colors.text },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  badge: {
    paddingVertical: 4,
    paddingHorizontal: 8,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.sm,
    fontSize: 12,
    fontWeight: '600',
    color: THEME.colors.text,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  refundable: { color: THEME.colors.accentHover, backgroundColor: THEME.colors.successBg },
  final: { backgroundColor: THEME.colors.warningBg },
  link: {
    minHeight: 48,
    justifyContent: 'center',
    paddingVertical: 6,
    paddingHorizontal: 12,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
  linkText: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.accentHover },
});
