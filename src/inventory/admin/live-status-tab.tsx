import { useState } from 'react';
import { Text, View } from 'react-native';
import { inventoryService } from '@/core/domain/hotels/inventory-service';
import { areDates } from '@/core/format/calendar';
import { getDefaultCheckInDate, getDefaultCheckOutDate } from '@/core/format/dates';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Card } from '@/core/ui/cards/card';
import { DateTextField } from '@/core/ui/fields/date-text-field';
import { FieldRow } from '@/core/ui/fields/field-row';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { useSingleTask } from '@/core/write/use-single-task';
import { priceText } from '../calendar-edit-rules';
import { DatedRecords } from '../dated-records';
import type { AdminHotel } from './use-admin-hotel';

export function useLiveStatus(hotel: AdminHotel, isShown: boolean) {
  const [stay, setStay] = useState(() => ({
    checkIn: getDefaultCheckInDate(),
    checkOut: getDefaultCheckOutDate(),
  }));
  const availability = useCurrentQuery({
    queryKey: ['admin', 'inventory', 'availability', hotel.id, stay.checkIn, stay.checkOut, '1'],
    queryFn: () => inventoryService.getAvailability(hotel.id, stay.checkIn, stay.checkOut, 1),
    enabled: isShown && hotel.id !== '' && areDates(stay.checkIn, stay.checkOut),
  });
  return {
    stay,
    change: (part: Partial<typeof stay>) => setStay((now) => ({ ...now, ...part })),
    availability,
  };
}

interface LiveStatusProps {
  hotel: AdminHotel;
  state: ReturnType<typeof useLiveStatus>;
}

export function LiveStatusTab({ hotel, state }: LiveStatusProps) {
  const { stay, change, availability } = state;
  const checking = useSingleTask();
  const currencyOf = (roomId: string) =>
    hotel.rooms.data?.find(({ id }) => id === roomId)?.currency || hotel.record?.currency || 'INR';
  return (
    <>
      <FieldRow>
        <DateTextField
          flex
          label="Check In"
          value={stay.checkIn}
          onChangeText={(checkIn) => change({ checkIn })}
        />
        <DateTextField
          flex
          label="Check Out"
          value={stay.checkOut}
          onChangeText={(checkOut) => change({ checkOut })}
        />
      </FieldRow>
      <Button
        title="Check Live Availability"
        loading={checking.isRunning}
        disabled={!hotel.id || !areDates(stay.checkIn, stay.checkOut)}
        onPress={() => checking.run(async () => void (await availability.refetch()))}
        style={{ marginBottom: 16 }}
      />
      <DatedRecords
        hotelId={hotel.id}
        dates={[stay.checkIn, stay.checkOut]}
        query={availability}
        failed="Could not check the availability"
        none="No availability data found for this stay window."
      >
        {(rows) => (
          <Card title="Property Availability Status">
            {rows.map((row) => (
              <View key={row.roomId}>
                <Text style={opsStyles.title}>{row.roomType}</Text>
                <Text style={opsStyles.line}>
                  {row.available
                    ? `✅ Available: ${row.availableRooms ?? 'Yes'} rooms (${priceText(row.pricePerNight, currencyOf(row.roomId))}/nt)`
                    : '❌ Sold out for selected dates'}
                </Text>
              </View>
            ))}
          </Card>
        )}
      </DatedRecords>
    </>
  );
}
