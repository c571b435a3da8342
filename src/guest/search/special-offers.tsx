import { StyleSheet, Text, View } from 'react-native';
import type { LandingOffer } from '@/core/domain/hotels/hotel';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';
import { PageSection } from '@/guest/page-section';

const SHOWN_OFFERS = 2;

export function SpecialOffers({ offers }: { offers: LandingOffer[] }) {
  return (
    <PageSection title="Special Offers">
      {offers.slice(0, SHOWN_OFFERS).map(({ id, code, title, description }) => (
        <View key={id} style={styles.card}>
          {!!code && <Text style={styles.code}>{code}</Text>}
          <Text style={THEME.typography.h3}>{title}</Text>
          {!!description && <Text style={THEME.typography.body}>{description}</Text>}
        </View>
      ))}
    </PageSection>
  );
}

export function OffersOutline() {
  return (
    <PageSection title="Special Offers">
      <View aria-busy aria-label="Loading offers" style={styles.outline}>
        {Array.from({ length: SHOWN_OFFERS }, (_, place) => (
          <Skeleton key={place} height={112} radius={THEME.borderRadius.lg} />
        ))}
      </View>
    </PageSection>
  );
}

const styles = StyleSheet.create({
  outline: { gap: 12 },
  card: {
    gap: 6,
    padding: THEME.spacing.md,
    borderRadius: THEME.borderRadius.lg,
    borderWidth: 1,
    borderColor: '#FCD34D',
    backgroundColor: THEME.colors.warningBg,
  },
  code: {
    alignSelf: 'flex-start',
    paddingVertical: 4,
    paddingHorizontal: 8,
    borderRadius: THEME.borderRadius.sm,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: THEME.colors.gold,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.8,
    color: THEME.colors.text,
    backgroundColor: THEME.colors.surface,
  },
});
