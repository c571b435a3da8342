import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Badge } from '@/core/ui/cards/badge';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { THEME } from '@/core/ui/theme';
import { moderationTone } from './moderation-rules';

export function HotelCard({ hotel, onPress }: { hotel: Hotel; onPress: () => void }) {
  const { name, status, starRating, coverImageUrl, imageUrls } = hotel;
  const statusText = (status ?? '').replaceAll('_', ' ');
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${statusText}`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      {coverImageUrl ? (
        <StoredPhoto key={coverImageUrl} url={coverImageUrl} style={styles.cover} />
      ) : (
        <View style={styles.noCover}>
          <Text style={styles.icon}>🏨</Text>
        </View>
      )}
      <View style={styles.body}>
        <View style={styles.row}>
          <View style={styles.names}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.line}>📍 {cityAndCountry(hotel)}</Text>
          </View>
          <Badge label={statusText} variant={moderationTone(status)} />
        </View>
        <View style={styles.row}>
          <Text style={styles.line}>⭐ {orDash(starRating)} Stars</Text>
          <Text style={styles.line}>🖼️ {imageUrls.length} Photos</Text>
        </View>
        <View style={styles.row}>
          <Text style={styles.line}>
            {status === 'pending_approval' ? 'Needs Admin Decision' : 'Inspect Details'}
          </Text>
          <Text style={styles.review}>Review →</Text>
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { ...CARD_LOOK, overflow: 'hidden', marginBottom: 12 },
  pressed: { backgroundColor: THEME.colors.surfaceSubtle },
  // A strip: several hotels should be in sight.
  cover: { aspectRatio: 3 },
  noCover: { alignItems: 'center', paddingVertical: 8, backgroundColor: THEME.colors.surfaceSubtle },
  icon: { fontSize: 24, lineHeight: 32 },
  body: { gap: 8, padding: THEME.spacing.md },
  row: { flexDirection: 'row', alignItems: 'flex-start', justifyContent: 'space-between', gap: 12 },
  names: { flex: 1, minWidth: 0, gap: 2 },
  name: { ...THEME.typography.h3, fontWeight: '700' },
  line: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  review: { fontSize: 13, lineHeight: 18, fontWeight: '600', color: THEME.colors.accentHover },
});
