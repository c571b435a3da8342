import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { hotelierInventoryKeys } from '@/core/api/live-prices';
import type { RoomAvailability } from '@/core/domain/hotels/inventory';
import { areDates } from '@/core/format/calendar';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { leadingNumberOf } from '@/core/format/number-text';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Badge } from '@/core/ui/cards/badge';
import { Card } from '@/core/ui/cards/card';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { TextField } from '@/core/ui/fields/text-field';
import { THEME } from '@/core/ui/theme';
import { useSingleTask } from '@/core/write/use-single-task';
import { priceText } from '../calendar-edit-rules';
import { DatedRecords } from '../dated-records';
import type { WorkspaceHotel } from './use-workspace-hotel';

export function useAvailability(hotel: WorkspaceHotel, isShown: boolean) {
  const [stay, setStay] = useState(() => ({
    checkIn: getDefaultCheckInDate(),
    checkOut: getDefaultCheckOutDate(),
    rooms: '1',
  }));
  const numRooms = Math.trunc(leadingNumberOf(stay.rooms) ?? 1) || 1;
  const availability = useCurrentQuery({
    queryKey: hotel.api.key(
      hotelierInventoryKeys.availability(hotel.id, stay.checkIn, stay.checkOut, stay.rooms),
    ),
    queryFn: () => hotel.api.getAvailability(hotel.id, stay.checkIn, stay.checkOut, numRooms),
    enabled: isShown && hotel.id !== '' && areDates(stay.checkIn, stay.checkOut),
  });
  return {
    stay,
    change: (part: Partial<typeof stay>) => setStay((now) => ({ ...now, ...part })),
    availability,
  };
}

interface AvailabilityTabProps {
  hotel: WorkspaceHotel;
  state: ReturnType<typeof useAvailability>;
}

export function AvailabilityTab({ hotel, state }: AvailabilityTabProps) {
  const { stay, change, availability } = state;
  const checking = useSingleTask();
  return (
    <>
      <Card title="Stay Range Parameters" style={styles.stay}>
        <View>
          <FieldRow>
            <DateTextField
              flex
              label="Check-In Date"
              value={stay.checkIn}
              onChangeText={(checkIn) => change({ checkIn })}
            />
            <DateTextField
              flex
              label="Check-Out Date"
              value={stay.checkOut}
              onChangeText={(checkOut) => change({ checkOut })}
            />
          </FieldRow>
          <TextField
            label="Required Room Count"
            keyboardType="numeric"
            value={stay.rooms}
            onChangeText={(rooms) => change({ rooms })}
          />
          <Button
            title="Check Live Availability"
            loading={checking.isRunning}
            disabled={!hotel.id || !areDates(stay.checkIn, stay.checkOut)}
            onPress={() => checking.run(async () => void (await availability.refetch()))}
          />
        </View>
      </Card>
      <Section title="Category Availability">
        <DatedRecords
          hotelId={hotel.id}
          dates={[stay.checkIn, stay.checkOut]}
          query={availability}
          failed="Could not check the availability"
          none="No available rooms found for the selected dates."
        >
          {(rows) =>
            rows.map((row) => (
              <RoomRow
                key={row.roomId}
                row={row}
                currency={hotel.rooms.data?.find(({ id }) => id === row.roomId)?.currency || 'INR'}
              />
            ))
          }
        </DatedRecords>
      </Section>
    </>
  );
}

function RoomRow({ row, currency }: { row: RoomAvailability; currency: string }) {
  const rooms = row.numRooms ?? 1;
  const free = row.minAvailable ?? row.availableRooms ?? 0;
  return (
    <RecordCard
      title={row.roomType || 'Room'}
      right={
        row.available ? (
          <Badge label={`${free} Rooms Available`} variant="success" />
        ) : (
          <Badge label="Sold Out" variant="danger" />
        )
      }
    >
      <View style={styles.prices}>
        <View style={styles.price}>
          <Text style={styles.caption}>Nightly Rate (per room)</Text>
          <Text style={styles.amount}>{priceText(row.pricePerNight, currency)}</Text>
        </View>
        <View style={styles.price}>
          <Text style={styles.caption}>{rooms > 1 ? `Total Stay (${rooms} rooms)` : 'Total Stay'}</Text>
          <Text style={styles.amount}>{priceText(row.totalPrice, currency)}</Text>
          {rooms > 1 && row.totalPricePerRoom != null && (
            <Text style={styles.caption}>{priceText(row.totalPricePerRoom, currency)} per room</Text>
          )}
        </View>
      </View>
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  stay: { marginBottom: THEME.spacing.md },
  prices: { flexDirection: 'row', gap: 12, marginTop: 10 },
  price: { flex: 1 },
  caption: { fontSize: 13, lineHeight: 18, color: THEME.colors.textSecondary },
  amount: { fontSize: 17, fontWeight: '700', fontVariant: ['tabular-nums'], color: THEME.colors.text },
});
