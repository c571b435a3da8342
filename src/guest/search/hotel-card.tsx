import { Image } from 'expo-image';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { HotelSearchResult } from '@/core/domain/hotels/hotel';
import { formatCurrency } from '@/core/format/currency';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { THEME } from '@/core/ui/theme';
import { hotelPicture, hotelStars, placeOf, startingPrice } from '@/guest/hotel/hotel-rules';

const SHOWN_AMENITIES = 3;

interface HotelCardProps {
  hotel: HotelSearchResult;
  onPress: (hotel: HotelSearchResult) => void;
}

export function HotelCard({ hotel, onPress }: HotelCardProps) {
  const picture = hotelPicture(hotel);
  const place = placeOf(hotel);
  // On a phone lying on its side the picture alone would fill the screen.
  const isLow = useWindowDimensions().height < 480;
  return (
    <Pressable
      role="button"
      aria-label={spokenCard(hotel)}
      onPress={() => onPress(hotel)}
      style={({ pressed }) => [styles.card, isLow && styles.beside, pressed && styles.pressed]}
    >
      <View style={[styles.pictureArea, isLow && styles.pictureBeside]}>
        {picture ? (
          <Image
            source={picture}
            recyclingKey={hotel.id}
            contentFit="cover"
            transition={150}
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <Text style={styles.brand}>Talvor Luxury Stay</Text>
        )}
        <View style={styles.stars}>
          <Text style={styles.starsText}>★ {hotelStars(hotel)}</Text>
        </View>
      </View>
      <View style={[styles.facts, isLow && styles.factsBeside]}>
        <View>
          <Text numberOfLines={1} style={styles.name}>
            {hotel.name}
          </Text>
          {!!place && (
            <Text numberOfLines={1} style={styles.place}>
              📍 {place}
            </Text>
          )}
        </View>
        <Amenities names={hotel.amenities} />
        <View style={styles.foot}>
          <Price hotel={hotel} />
          <View style={styles.action}>
            <Text style={styles.actionText}>View Rooms →</Text>
          </View>
        </View>
      </View>
    </Pressable>
  );
}

/** The card in one sentence, without the signs and arrows that are there for the eye. */
function spokenCard(hotel: HotelSearchResult): string {
  const price = startingPrice(hotel);
  const from = `from ${formatCurrency(price, hotel.currency || 'INR')} a night`;
  const stars = hotelStars(hotel);
  return [
    hotel.name,
    placeOf(hotel),
    stars !== 'N/A' && `${stars} stars`,
    ...hotel.amenities.slice(0, SHOWN_AMENITIES),
    price ? from : 'see rooms for prices',
    'View Rooms',
  ]
    .filter(Boolean)
    .join(', ');
}

function Amenities({ names }: { names: string[] }) {
  if (names.length === 0) return null;
  const others = names.length - SHOWN_AMENITIES;
  return (
    <View style={styles.amenities}>
      {names.slice(0, SHOWN_AMENITIES).map((name, index) => (
        <View key={index} style={styles.chip}>
          <Text numberOfLines={1} style={styles.chipText}>
            {name}
          </Text>
        </View>
      ))}
      {others > 0 && <Text style={styles.others}>+{others}</Text>}
    </View>
  );
}

function Price({ hotel }: { hotel: HotelSearchResult }) {
  const price = startingPrice(hotel);
  if (!price) return <Text style={[pageStyles.factLabel, styles.priceArea]}>See rooms for prices</Text>;
  return (
    <View style={styles.priceArea}>
      <Text style={pageStyles.factLabel}>Starting from</Text>
      <Text style={styles.price}>
        {formatCurrency(price, hotel.currency || 'INR')}
        <Text style={styles.perNight}> / night</Text>
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    overflow: 'hidden',
    ...THEME.shadows.card,
  },
  beside: { flexDirection: 'row' },
  pictureBeside: { width: '38%', aspectRatio: undefined },
  factsBeside: { flex: 1 },
  pressed: { opacity: 0.85 },
  pictureArea: { aspectRatio: 16 / 9, justifyContent: 'center', backgroundColor: THEME.colors.primary },
  brand: { color: THEME.colors.textInverse, fontSize: 18, fontWeight: '600', textAlign: 'center' },
  stars: {
    position: 'absolute',
    top: 12,
    right: 12,
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderRadius: THEME.borderRadius.full,
    backgroundColor: THEME.colors.surface,
  },
  starsText: { fontSize: 13, fontWeight: '700', color: THEME.colors.text },
  facts: { padding: THEME.spacing.md, gap: 12 },
  name: { ...THEME.typography.h2, fontWeight: '700' },
  place: { fontSize: 13, lineHeight: 20, color: THEME.colors.textSecondary, marginTop: 2 },
  amenities: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 6 },
  chip: {
    maxWidth: '100%',
    paddingVertical: 4,
    paddingHorizontal: 8,
    borderRadius: THEME.borderRadius.sm,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  chipText: { ...THEME.typography.caption, color: THEME.typography.body.color },
  others: { fontSize: 12, fontWeight: '600', color: THEME.colors.textSecondary },
  foot: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: THEME.spacing.sm,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: THEME.colors.border,
  },
  priceArea: { flexShrink: 1, flexGrow: 1 },
  price: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: THEME.colors.text },
  perNight: { fontSize: 12, fontWeight: '400', color: THEME.colors.textSecondary },
  action: {
    paddingVertical: 10,
    paddingHorizontal: 10,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.primary,
  },
  actionText: { fontSize: 13, fontWeight: '700', color: THEME.colors.textInverse },
});
