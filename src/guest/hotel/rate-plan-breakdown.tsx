import { useQuery } from '@tanstack/react-query';
import { StyleSheet, Text, View } from 'react-native';
import type { RatePlan } from '@/core/domain/hotels/hotel';
import { ratePlansService, type RatePlanPriceBreakdown } from '@/core/domain/hotels/rate-plans-service';
import { formatCurrency } from '@/core/format/currency';
import { isUnread, PUBLIC_QUERY } from '@/core/query/public-reading';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { LinkLoadError } from '@/core/ui/screen/load-error';
import { Loading } from '@/core/ui/screen/loading';
import { Sheet } from '@/core/ui/screen/sheet';
import { THEME } from '@/core/ui/theme';
import { MarkedText } from '@/guest/marked-text';
import { PriceRow } from '@/guest/price-row';
import { guestsLine, planTerms, stayPriceLines } from './stay-price-rules';

interface RatePlanBreakdownModalProps {
  visible: boolean;
  ratePlan: RatePlan | null;
  checkInDate: string;
  checkOutDate: string;
  adults?: number;
  children?: number;
  numRooms?: number;
  onClose: () => void;
  onSelectAndContinue?: (plan: RatePlan) => void;
}

/** What one plan costs for the stay, night by night. Choosing it here books nothing yet. */
export function RatePlanBreakdownModal({
  visible,
  ratePlan,
  checkInDate,
  checkOutDate,
  adults = 2,
  children = 0,
  numRooms = 1,
  onClose,
  onSelectAndContinue,
}: RatePlanBreakdownModalProps) {
  const planId = ratePlan?.id ?? '';
  const price = useQuery({
    queryKey: ['rate-plan-calculate', planId, checkInDate, checkOutDate, adults, children, numRooms],
    queryFn: () =>
      ratePlansService.calculatePrice(planId, { checkInDate, checkOutDate, adults, children, numRooms }),
    enabled: visible && !!planId && !!checkInDate && !!checkOutDate,
    ...PUBLIC_QUERY,
  });
  if (!ratePlan) return null;

  const refused = price.data?.isAvailable === false;
  return (
    <Sheet
      hasCross
      visible={visible}
      title={ratePlan.name}
      subtitle="Authoritative Pricing & Policy Breakdown"
      onClose={onClose}
      footer={
        onSelectAndContinue && (
          <Button
            title={refused ? 'Dates Not Eligible' : `Lock & Book with ${ratePlan.name}`}
            variant={refused ? 'secondary' : 'accent'}
            disabled={refused}
            onPress={() => {
              onClose();
              onSelectAndContinue(ratePlan);
            }}
          />
        )
      }
    >
      <View style={styles.body}>
        <View style={styles.stay}>
          <StayFact label="Check-in" value={checkInDate} />
          <StayFact label="Check-out" value={checkOutDate} />
          <StayFact label="Guests" value={guestsLine(adults, children, numRooms)} />
        </View>
        {price.isPending && (
          <View style={styles.loading}>
            <Loading label="Calculating authoritative pricing matrix..." />
          </View>
        )}
        {price.isError &&
          !price.data &&
          (isUnread(price.error) ? (
            <LinkLoadError
              title="The price could not be loaded"
              error={price.error}
              onRetry={() => price.refetch()}
            />
          ) : (
            <Notice tone="danger" title="Unable to calculate stay pricing. Please check selected dates." />
          ))}
        {price.data && <StayPrice price={price.data} plan={ratePlan} />}
      </View>
    </Sheet>
  );
}

function StayFact({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.stayFact}>
      <Text style={styles.stayLabel}>{label}</Text>
      <Text style={styles.stayValue}>{value}</Text>
    </View>
  );
}

function StayPrice({ price, plan }: { price: RatePlanPriceBreakdown; plan: RatePlan }) {
  const currency = price.currency || plan.currency || 'USD';
  return (
    <>
      <Eligibility price={price} />
      <Card title="Price Calculation Summary" style={styles.card}>
        {stayPriceLines(price, currency).map(({ label, amount }) => (
          <PriceRow key={label} label={label} value={amount} />
        ))}
        <View style={[styles.line, styles.total]}>
          <View style={styles.grow}>
            <Text style={THEME.typography.h3}>Total Stay Price</Text>
            <Text style={styles.caption}>
              Avg. {formatCurrency(price.averageNightlyRate, currency)} / night
            </Text>
          </View>
          <Text style={styles.totalAmount}>{formatCurrency(price.totalAmount, currency)}</Text>
        </View>
      </Card>
      {price.breakdown.length > 0 && (
        <Card title="Daily Rate Breakdown" style={styles.card}>
          {price.breakdown.map((night) => (
            <View key={night.date} style={styles.line}>
              <View style={styles.grow}>
                <Text style={THEME.typography.bodyMedium}>
                  {night.date}
                  {!!night.dayOfWeek && ` (${night.dayOfWeek})`}
                </Text>
                {!!night.appliedRule && <Text style={styles.caption}>{night.appliedRule}</Text>}
              </View>
              <Text style={styles.amount}>{formatCurrency(night.effectiveNightlyPrice, currency)}</Text>
            </View>
          ))}
        </Card>
      )}
      <Card title="Policy & Inclusions" style={styles.card}>
        {planTerms(plan).map(({ label, text }) => (
          <Text key={label} style={THEME.typography.body}>
            • <Text style={styles.termLabel}>{label}</Text> {text}
          </Text>
        ))}
      </Card>
    </>
  );
}

function Eligibility({ price: { isAvailable, restrictionReasons } }: { price: RatePlanPriceBreakdown }) {
  if (isAvailable == null) return null;
  if (isAvailable) {
    return (
      <View style={[styles.banner, styles.eligible]}>
        <MarkedText mark="✓" style={styles.bannerTitle}>
          Available & eligible for instant reservation hold
        </MarkedText>
      </View>
    );
  }
  return (
    <View style={[styles.banner, styles.restricted]}>
      <MarkedText mark="⚠️" style={styles.bannerTitle}>
        Stay Restrictions Apply
      </MarkedText>
      {restrictionReasons.map((reason) => (
        <Text key={reason} style={THEME.typography.body}>
          • {reason}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  body: { gap: THEME.spacing.md },
  grow: { flex: 1 },
  caption: THEME.typography.caption,
  stay: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 12,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  // About as high as the price that follows, so that the sheet does not jump.
  loading: { minHeight: 500, justifyContent: 'center' },
  stayFact: { flexGrow: 1, gap: 2 },
  stayLabel: { ...THEME.typography.caption, color: THEME.typography.body.color },
  stayValue: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.text },
  banner: { gap: THEME.spacing.xs, padding: 12, borderRadius: THEME.borderRadius.md, borderWidth: 1 },
  eligible: { backgroundColor: THEME.colors.successBg, borderColor: '#A7F3D0' },
  restricted: { backgroundColor: THEME.colors.dangerBg, borderColor: '#FECACA' },
  bannerTitle: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  card: { gap: 10, borderRadius: THEME.borderRadius.md },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  amount: { flexShrink: 0, fontSize: 14, fontWeight: '600', color: THEME.colors.text },
  total: { paddingTop: 12, borderTopWidth: 1, borderTopColor: THEME.colors.border },
  totalAmount: { fontSize: 22, fontWeight: '700', color: THEME.colors.text },
  termLabel: { fontWeight: '700' },
});
