/*
 * Draws the card of one hotel: its cover or a placeholder, name and place, status, stars, number
 * of photos and three buttons. Everything shown comes from the `hotel` passed in, and the card
 * keeps no state and loads no record itself. The buttons only navigate and hand on the hotel's
 * `id`, as a part of the path for the details and as the parameter `hotelId` for photos and rooms.
 */
import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { Hotel } from '@/core/domain/hotels/hotel';
import { cityAndCountry } from '@/core/domain/hotels/place';
import { orDash } from '@/core/format/words';
import { StoredPhoto } from '@/core/photos/stored-photo';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { statusTone } from './property-rules';

/** One of a hotelier's properties, with the ways to what is changed most. */
export function PropertyCard({ hotel }: { hotel: Hotel }) {
  const router = useRouter();
  // `coverImageUrl` is the condition, the address and the `key` in one. Without it the placeholder
  // is drawn; when it changes, the new `key` mounts a fresh photo, so that nothing of the former
  // one's state is carried over. A missing `status` gives the badge an empty label.
  const { id, name, status, starRating, coverImageUrl, imageUrls } = hotel;
  return (
    <View style={styles.card}>
      {coverImageUrl ? (
        <StoredPhoto key={coverImageUrl} url={coverImageUrl} style={styles.cover} />
      ) : (
        <View style={styles.noCover}>
          <Text style={styles.muted}>🏨 No Cover Photo Uploaded</Text>
        </View>
      )}
      <View style={styles.body}>
        <View style={styles.head}>
          <View style={styles.names}>
            <Text {...heading(2)} style={styles.name}>
              {name}
            </Text>
            <Text style={styles.muted}>📍 {cityAndCountry(hotel)}</Text>
          </View>
          <Badge label={status ?? ''} variant={statusTone(status)} />
        </View>
        <View style={styles.facts}>
          <Text style={styles.fact}>⭐ {orDash(starRating)} Stars</Text>
          <Text style={styles.fact}>🖼️ {imageUrls.length} Photos in gallery</Text>
        </View>
        <View style={styles.actions}>
          <Button
            title="Overview & Details"
            size="sm"
            onPress={() => router.navigate(`/(hotelier)/properties/${id}`)}
            style={styles.main}
          />
          <Button
            title="Photos"
            variant="secondary"
            size="sm"
            onPress={() =>
              router.navigate({ pathname: '/(hotelier)/properties/gallery', params: { hotelId: id } })
            }
            style={styles.other}
          />
          <Button
            title="Rooms"
            variant="secondary"
            size="sm"
            onPress={() => router.navigate({ pathname: '/(hotelier)/rooms', params: { hotelId: id } })}
            style={styles.other}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * `overflow` cuts the cover to the outline of the card. At a width of 330 the cover is 150 high.
 * `names` takes the width that the badge leaves, so a long name wraps instead of pushing the badge
 * out. Of the spare width in `actions`, `main` gets two parts and each `other` one: 40 points are
 * shared out as 20, 10 and 10. `main` is also the one that is told to shrink when space runs
 * short.
 */
const styles = StyleSheet.create({
  card: { ...CARD_LOOK, overflow: 'hidden', marginBottom: THEME.spacing.md },
  // Lower than a guest sees it: the next property should be in sight.
  cover: { aspectRatio: 2.2 },
  noCover: {
    paddingVertical: THEME.spacing.md,
    alignItems: 'center',
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  body: { gap: 12, padding: THEME.spacing.md },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 12 },
  names: { flex: 1, gap: 2 },
  name: { ...THEME.typography.h3, fontWeight: '700' },
  muted: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'space-between',
    columnGap: 12,
    rowGap: 4,
  },
  fact: { fontSize: 13, lineHeight: 18, fontWeight: '500', color: THEME.colors.text },
  actions: { flexDirection: 'row', gap: 8 },
  // All three in one line on a small phone.
  main: { flexGrow: 2, flexShrink: 1, paddingHorizontal: 8 },
  other: { flexGrow: 1, paddingHorizontal: 8 },
});
