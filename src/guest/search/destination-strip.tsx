import { Image } from 'expo-image';
import { FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import type { Destination } from '@/core/domain/hotels/hotel';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import { formatCurrency } from '@/core/format/currency';
import { counted } from '@/core/format/words';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';
import { PageSection } from '@/guest/page-section';

interface DestinationStripProps {
  destinations: Destination[];
  onOpen: (destination: Destination) => void;
}

export function DestinationStrip({ destinations, onOpen }: DestinationStripProps) {
  return (
    <PageSection title="Popular Destinations">
      <FlatList
        horizontal
        data={destinations}
        keyExtractor={(destination, index) => `${destination.city}-${index}`}
        renderItem={({ item }) => <DestinationCard destination={item} onPress={() => onOpen(item)} />}
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.cards}
      />
    </PageSection>
  );
}

export function DestinationsOutline() {
  return (
    <PageSection title="Popular Destinations">
      <View aria-busy aria-label="Loading destinations" style={styles.outline}>
        {[0, 1, 2].map((place) => (
          <Skeleton key={place} width={156} height={203} radius={THEME.borderRadius.lg} />
        ))}
      </View>
    </PageSection>
  );
}

function DestinationCard({ destination, onPress }: { destination: Destination; onPress: () => void }) {
  const { city, country, image, imageUrl, hotelCount, startingPriceAmount, currency } = destination;
  const picture = resolveImageUrl(image || imageUrl);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      {picture ? (
        <Image source={picture} contentFit="cover" transition={150} style={styles.picture} />
      ) : (
        <View style={[styles.picture, styles.noPicture]}>
          <Text aria-hidden style={styles.pin}>
            📍
          </Text>
        </View>
      )}
      <View style={styles.facts}>
        <Text numberOfLines={1} style={THEME.typography.h3}>
          {city}
        </Text>
        {!!country && <Text style={THEME.typography.caption}>{country}</Text>}
        {!!hotelCount && <Text style={THEME.typography.caption}>{counted(hotelCount, 'hotel')}</Text>}
        {amountOf(startingPriceAmount) !== 0 && (
          <Text style={styles.price}>{`From ${formatCurrency(startingPriceAmount, currency || 'INR')}`}</Text>
        )}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // The strip runs to both edges of the screen while its first card lines up with the page.
  strip: { marginHorizontal: -THEME.spacing.md },
  cards: { gap: 12, paddingHorizontal: THEME.spacing.md },
  outline: { marginRight: -THEME.spacing.md, flexDirection: 'row', gap: 12, overflow: 'hidden' },
  card: {
    width: 156,
    ...CARD_LOOK,
    overflow: 'hidden',
  },
  pressed: { opacity: 0.85 },
  picture: { width: '100%', height: 104, backgroundColor: THEME.colors.border },
  noPicture: {
    width: 72,
    height: 72,
    marginVertical: 16,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 36,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  pin: { fontSize: 28 },
  facts: { padding: 12, gap: 2 },
  price: { fontSize: 13, fontWeight: '600', color: THEME.colors.text, marginTop: 4 },
});
