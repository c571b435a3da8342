import { StyleSheet, Text, View } from 'react-native';
import type { StayPricing } from '@/core/domain/bookings/booking';
import { termsSummary, type CheckIn } from '@/core/domain/bookings/terms-summary';
import { Card } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';

/** The terms in force for this stay; nothing while the platform names none. */
export function CancellationCard({ price, checkIn }: { price: StayPricing; checkIn: CheckIn }) {
  const terms = termsSummary(price, checkIn);
  if (!terms) return null;
  const { minStayNights, closedToArrival, closedToDeparture } = price.effectivePolicy ?? {};
  const tone = TONE_COLORS[terms.tone];
  const isTooShort = !!price.nightsCount && price.nightsCount < Number(minStayNights);

  return (
    <Card
      title="🛡️ Cancellation policy"
      right={!!terms.source && <Text style={styles.source}>{terms.source}</Text>}
    >
      <View style={[styles.box, { backgroundColor: tone.background, borderColor: tone.border }]}>
        <View style={styles.head}>
          <Text style={[styles.title, { color: tone.text }]}>{terms.title}</Text>
          {!!terms.deadline && <Text style={styles.deadline}>{terms.deadline}</Text>}
        </View>
        <Text style={THEME.typography.body}>{terms.description}</Text>
      </View>
      {Number(minStayNights) > 1 && (
        <Text
          style={[THEME.typography.body, isTooShort && styles.tooShort]}
        >{`ℹ️ Minimum stay: ${minStayNights} nights.`}</Text>
      )}
      {closedToArrival && <Text style={styles.closed}>⚠️ Check-in is not allowed on the selected date.</Text>}
      {closedToDeparture && (
        <Text style={styles.closed}>⚠️ Check-out is not allowed on the selected date.</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  source: {
    flexShrink: 1,
    paddingVertical: 3,
    paddingHorizontal: 8,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.sm,
    fontSize: 11,
    fontWeight: '700',
    letterSpacing: 0.4,
    textTransform: 'uppercase',
    color: THEME.colors.textSecondary,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  box: { gap: 4, padding: 12, borderRadius: THEME.borderRadius.md, borderWidth: 1 },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: 12 },
  title: { fontSize: 14, lineHeight: 20, fontWeight: '700' },
  deadline: { fontSize: 13, lineHeight: 20, fontWeight: '600', color: THEME.colors.text },
  tooShort: { fontWeight: '700', color: TONE_COLORS.warning.text },
  closed: { ...THEME.typography.body, fontWeight: '600', color: TONE_COLORS.danger.text },
});
