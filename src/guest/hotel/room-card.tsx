import { Image } from 'expo-image';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { RatePlan, RoomCategory } from '@/core/domain/hotels/hotel';
import { resolveImageUrl } from '@/core/domain/hotels/image-url';
import { Button } from '@/core/ui/button';
import { CARD_LOOK } from '@/core/ui/cards/card';
import { heading } from '@/core/ui/screen/heading';
import { THEME } from '@/core/ui/theme';
import { MarkedText } from '@/guest/marked-text';
import { RatePlanSelector } from './rate-plan-selector';
import { activePlans, childrenAllowance, plansOfRoom, roomCurrency } from './room-rules';

interface RoomCardProps {
  room: RoomCategory;
  /** Of the whole hotel. */
  ratePlans: RatePlan[];
  onBookRoom: (room: RoomCategory, plan: RatePlan) => void;
  /** The hotel's. */
  currency?: string | null;
  nightsCount?: number;
  checkInDate?: string;
  checkOutDate?: string;
  adults?: number;
  children?: number;
  numRooms?: number;
}

export function RoomCard({ room, ratePlans, onBookRoom, currency, ...stay }: RoomCardProps) {
  const plans = plansOfRoom(ratePlans, room.id);
  const bookable = activePlans(plans);
  const [chosenId, setChosenId] = useState(bookable[0]?.id);
  const chosen = bookable.find((plan) => plan.id === chosenId);

  return (
    <View style={styles.card}>
      <Picture room={room} />
      <View style={styles.body}>
        <View style={styles.head}>
          <Text {...heading(2)} style={styles.name}>
            {room.roomType}
          </Text>
          {!!room.roomCode && <Text style={styles.code}>#{room.roomCode}</Text>}
        </View>
        {!!room.description && <Text style={THEME.typography.body}>{room.description}</Text>}
        <Facts room={room} />
        {room.amenities.length > 0 && (
          <View style={styles.amenities}>
            {room.amenities.slice(0, 4).map((amenity, index) => (
              <Text key={index} style={styles.amenity}>
                • {amenity}
              </Text>
            ))}
          </View>
        )}
        <RatePlanSelector
          ratePlans={plans}
          selectedPlanId={chosenId}
          onSelectPlan={(plan) => setChosenId(plan.id)}
          currency={roomCurrency(currency, room)}
          {...stay}
        />
        {chosen ? (
          <Button
            title={`Select & Reserve ${chosen.name}`}
            accessibilityLabel={`Select & Reserve ${chosen.name}, ${room.roomType}`}
            variant="accent"
            onPress={() => onBookRoom(room, chosen)}
          />
        ) : (
          <Button title="No Rate Plan Available" variant="secondary" disabled onPress={() => undefined} />
        )}
      </View>
    </View>
  );
}

function Picture({ room }: { room: RoomCategory }) {
  const [failed, setFailed] = useState(false);
  const picture = resolveImageUrl(room.imageUrls[0]);
  if (!picture || failed) {
    return (
      <View style={[styles.placeholder, failed && styles.picture]}>
        <MarkedText mark="🏨" style={styles.placeholderText}>
          {room.roomType}
        </MarkedText>
      </View>
    );
  }
  return (
    <Image
      source={picture}
      contentFit="cover"
      transition={150}
      onError={() => setFailed(true)}
      style={styles.picture}
    />
  );
}

function Facts({ room }: { room: RoomCategory }) {
  const party = `${room.maxAdults ?? '—'} Adults, ${childrenAllowance(room)} Kids`;
  return (
    <View style={styles.facts}>
      <MarkedText mark="👥" style={styles.fact}>
        {`Max ${room.maxOccupancy ?? '—'} Guests (${party})`}
      </MarkedText>
      {!!room.bedType && (
        <MarkedText mark="🛏️" style={styles.fact}>
          {room.bedType}
        </MarkedText>
      )}
      {!!room.roomSize && (
        <MarkedText mark="📐" style={styles.fact}>
          {`${room.roomSize} ${room.roomSizeUnit || 'sq ft'}`}
        </MarkedText>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...CARD_LOOK,
    overflow: 'hidden',
    ...THEME.shadows.card,
  },
  picture: { width: '100%', aspectRatio: 16 / 9, backgroundColor: THEME.colors.border },
  placeholder: {
    minHeight: 96,
    alignItems: 'center',
    justifyContent: 'center',
    padding: THEME.spacing.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  placeholderText: { ...THEME.typography.h3, color: THEME.typography.body.color, textAlign: 'center' },
  body: { padding: THEME.spacing.md, gap: 12 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: THEME.spacing.sm },
  name: { ...THEME.typography.h2, flex: 1, fontWeight: '700' },
  code: {
    marginTop: 2,
    paddingVertical: 3,
    paddingHorizontal: 8,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.sm,
    fontSize: 12,
    fontWeight: '600',
    color: THEME.typography.body.color,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  facts: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  fact: {
    paddingVertical: 5,
    paddingHorizontal: 10,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.sm,
    fontSize: 13,
    color: THEME.colors.text,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  amenities: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 4 },
  amenity: { fontSize: 13, color: THEME.colors.textSecondary },
});
