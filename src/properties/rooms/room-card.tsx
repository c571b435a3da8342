import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { RoomCategory } from '@/core/domain/hotels/hotel';
import { formatCurrency } from '@/core/format/currency';
import { orDash } from '@/core/format/words';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { RecordCard } from '@/core/ui/cards/record-card';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import type { RoomsArea } from './room-queries';

interface RoomCardProps {
  room: RoomCategory;
  hotelId: string;
  area: RoomsArea;
}

/** A room category in the list of its hotel. Hoteliers get from here to its form and its photos. */
export function RoomCard({ room, hotelId, area }: RoomCardProps) {
  const router = useRouter();
  const { id, roomType, status, currency, extraBedPrice } = room;
  const guests = area === 'hotelier' ? ' Guests' : '';
  const extraBed = extraBedPrice == null ? 'Not set' : `${currency ?? ''} ${extraBedPrice}/night`.trim();

  return (
    <RecordCard
      title={roomType}
      caption={`Code: ${room.roomCode || '—'}`}
      right={status && <Badge label={status} variant={status === 'active' ? 'success' : 'neutral'} />}
      actions={
        <>
          <View style={styles.price}>
            <Text style={[opsStyles.label, styles.caption]}>Base Rate</Text>
            <Text style={styles.amount}>
              {formatCurrency(room.basePrice, currency)}
              <Text style={styles.night}> / night</Text>
            </Text>
          </View>
          {area === 'hotelier' && (
            <>
              <Button
                title="Edit"
                size="sm"
                accessibilityLabel={`Edit ${roomType}`}
                onPress={() =>
                  router.navigate({ pathname: '/(hotelier)/rooms/[id]', params: { id, hotelId } })
                }
                style={styles.button}
              />
              <Button
                title={`📷 (${room.imageUrls.length})`}
                variant="secondary"
                size="sm"
                accessibilityLabel={`Photos of ${roomType}: ${room.imageUrls.length}`}
                onPress={() =>
                  router.navigate({ pathname: '/(hotelier)/rooms/images', params: { roomId: id, hotelId } })
                }
                style={styles.button}
              />
            </>
          )}
        </>
      }
    >
      <Text style={styles.line}>
        👥 Max {orDash(room.maxOccupancy)}
        {guests} ({orDash(room.maxAdults)} Adults, {room.maxChildren || 0} Kids)
      </Text>
      <Text style={styles.line}>
        🛏️ {room.bedType || 'Standard Bed'} • {orDash(room.totalRooms)} Rooms total
      </Text>
      {room.extraBedAvailable && <Text style={styles.line}>➕ Extra Bed: {extraBed}</Text>}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  line: { ...THEME.typography.body, marginTop: 6 },
  price: { flex: 1, minWidth: 130 },
  caption: { marginBottom: 0 },
  amount: { fontSize: 18, lineHeight: 24, fontWeight: '700', color: THEME.colors.text },
  night: { fontSize: 13, fontWeight: '400', color: THEME.colors.textSecondary },
  button: { alignSelf: 'flex-end', minWidth: 64 },
});
