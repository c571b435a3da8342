import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { StayPricing } from '@/core/domain/bookings/booking';
import type { CheckIn } from '@/core/domain/bookings/terms-summary';
import { Card } from '@/core/ui/cards/card';
import { Notice } from '@/core/ui/cards/notice';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';
import { CancellationCard } from './cancellation-card';
import { PricingSummary } from './pricing-summary';

interface CheckoutPriceProps {
  price: StayPricing | null;
  checkIn: CheckIn;
  /** A newer price is on its way; the old one stays in its place until then. */
  isPricing: boolean;
  /** Why the last request for it failed. */
  error: string | null;
  currency: string | null | undefined;
  isAgent: boolean;
  onRetry: () => void;
}

export function CheckoutPrice({
  price,
  checkIn,
  isPricing,
  error,
  currency,
  isAgent,
  onRetry,
}: CheckoutPriceProps) {
  if (!price && isPricing) return <PriceOutline />;
  if (!price) {
    return (
      <View style={styles.notice}>
        <Notice
          tone="danger"
          title={error || 'The price could not be loaded'}
          actionLabel="Load price again"
          onAction={onRetry}
        />
      </View>
    );
  }
  return (
    <View aria-busy={isPricing} style={styles.cards}>
      <View style={[styles.cards, isPricing && styles.outdated]}>
        <PricingSummary calculation={price} currency={currency} isAgent={isAgent} />
        <CancellationCard price={price} checkIn={checkIn} />
      </View>
      {isPricing && (
        <ActivityIndicator
          size="small"
          color={THEME.colors.accent}
          accessibilityLabel="Updating the price"
          style={styles.progress}
        />
      )}
    </View>
  );
}

function PriceOutline() {
  return (
    <View aria-busy aria-label="Calculating the price" style={styles.cards}>
      <Card title="Price Summary (Authoritative)">
        <Skeleton width="80%" height={20} />
        <Skeleton width="95%" height={20} />
        <Skeleton width="90%" height={20} />
        <Skeleton height={44} />
      </Card>
      <Card title="🛡️ Cancellation policy">
        <Skeleton height={86} radius={THEME.borderRadius.md} />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  cards: { gap: THEME.spacing.md },
  // A notice leaves room below itself, and so does the page.
  notice: { marginBottom: -THEME.spacing.md },
  outdated: { opacity: 0.5 },
  progress: { position: 'absolute', top: 18, right: 18 },
});
