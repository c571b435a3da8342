import { StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { Badge } from '@/core/ui/cards/badge';
import { RecordCard } from '@/core/ui/cards/record-card';
import { THEME } from '@/core/ui/theme';

export function PropertyCard({ hotel, onPress }: { hotel: Hotel; onPress: () => void }) {
  const { name, starRating, status } = hotel;
  return (
    <RecordCard
      title={name}
      caption={cityAndCountry(hotel)}
      right={<Badge label={status ?? ''} variant={status === 'active' ? 'success' : 'warning'} />}
      onPress={onPress}
    >
      <View style={styles.foot}>
        <Text style={styles.stars}>⭐ {orDash(starRating)} Stars</Text>
        <Text style={styles.manage}>Manage →</Text>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', gap: 8, marginTop: 8 },
  stars: { ...THEME.typography.body, flex: 1 },
  manage: { fontSize: 13, lineHeight: 20, fontWeight: '600', color: THEME.colors.accentHover },
});
