import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Hotel, RoomCategory } from '@/core/domain/hotels/hotel';
import { Card } from '@/core/ui/cards/card';
import { heading } from '@/core/ui/screen/heading';
import { pageStyles } from '@/core/ui/screen/page-styles';
import { Skeleton } from '@/core/ui/screen/skeleton';
import { THEME } from '@/core/ui/theme';
import { TONE_COLORS } from '@/core/ui/tones';
import { placeOf } from '@/guest/hotel/hotel-rules';
import { occupancyLines, type CheckoutStay } from './checkout-rules';

interface CheckoutStayCardProps {
  stay: CheckoutStay;
  hotel: Hotel | undefined;
  room: RoomCategory | undefined;
  /** The hotel or the room is on its way. */
  isLoading: boolean;
  children: ReactNode;
}

export function CheckoutStayCard({ stay, hotel, room, isLoading, children }: CheckoutStayCardProps) {
  const [party, rooms] = occupancyLines(stay);
  return (
    <Card>
      <View style={styles.names}>
        <Text {...heading(2)} style={styles.name}>
          {hotel?.name || 'Hotel Reservation'}
        </Text>
        {!hotel && isLoading && <Skeleton width="45%" style={styles.addressSkeleton} />}
        {!!hotel?.city && <Text style={styles.address}>{placeOf(hotel)}</Text>}
      </View>
      <View style={styles.stay}>
        <Fact label="Check-In" value={stay.checkInDate} detail={`From ${hotel?.checkInTime || '14:00'}`} />
        <Text aria-hidden style={styles.arrow}>
          →
        </Text>
        <Fact
          label="Check-Out"
          value={stay.checkOutDate}
          detail={`Until ${hotel?.checkOutTime || '11:00'}`}
        />
        <Fact label="Occupancy" value={party} detail={rooms} />
      </View>
      {!room && isLoading && <Skeleton width="55%" height={28} />}
      {!!room?.roomType && <Text style={styles.room}>{`Room: ${room.roomType}`}</Text>}
      {children}
    </Card>
  );
}

function Fact({ label, value, detail }: { label: string; value: string; detail: string }) {
  return (
    <View accessible style={styles.fact}>
      <Text style={pageStyles.factLabel}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
      <Text style={THEME.typography.caption}>{detail}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  names: { gap: 2 },
  name: THEME.typography.h1,
  address: { ...THEME.typography.body, color: THEME.colors.textSecondary },
  addressSkeleton: { marginVertical: 2 },
  stay: {
    flexDirection: 'row',
    // On a narrow phone the party goes below the dates, which stay whole.
    flexWrap: 'wrap',
    columnGap: THEME.spacing.sm,
    rowGap: 12,
    padding: 12,
    borderRadius: THEME.borderRadius.md,
    backgroundColor: THEME.colors.surfaceSubtle,
  },
  arrow: { alignSelf: 'center', fontSize: 15, color: THEME.colors.textSecondary },
  fact: { flexGrow: 1, gap: 2 },
  value: { fontSize: 14, lineHeight: 20, fontWeight: '700', color: THEME.colors.text },
  room: {
    alignSelf: 'flex-start',
    paddingVertical: 5,
    paddingHorizontal: 10,
    overflow: 'hidden',
    borderRadius: THEME.borderRadius.sm,
    fontSize: 13,
    fontWeight: '600',
    color: TONE_COLORS.accent.text,
    backgroundColor: TONE_COLORS.accent.background,
  },
});
