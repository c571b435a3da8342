import { queryOptions, useQueryClient } from '@tanstack/react-query';
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { resultTotal, type OfflineResult } from '@/core/domain/bookings/offline-booking';
import { hotelsService } from '@/core/domain/hotels/hotels-service';
import { money } from '@/core/format/display';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { Notice } from '@/core/ui/cards/notice';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OfflineBookingForm } from '@/reservations/offline/offline-booking-form';
import { RecordedCard } from '@/reservations/offline/recorded-card';

const activeHotelsQuery = queryOptions({
  queryKey: ['hotelier', 'hotels', 'selection'],
  queryFn: async () =>
    (await hotelsService.findAll({ limit: 100 })).data.filter(({ status }) => !status || status === 'active'),
});

/** Records a walk-in, a call or whatever else reached one of the user's properties outside the app. */
export default function HotelierBookingCreateScreen() {
  const cache = useQueryClient();
  const hotels = useCurrentQuery(activeHotelsQuery);
  const [result, setResult] = useState<OfflineResult | null>(null);
  // At first the one whose page has led here.
  const [lastHotelId, setLastHotelId] = useState(useRouteTexts().hotelId);
  const [formNumber, setFormNumber] = useState(0);

  function recordAnother() {
    setResult(null);
    setFormNumber(formNumber + 1);
  }

  return (
    <OpsScreen title="Record Booking" subtitle="Walk-in, phone and other offline bookings">
      {result ? (
        <Recorded result={result} onAnother={recordAnother} />
      ) : (
        <Loaded query={hotels} failed="Could not load your properties">
          {(list) => {
            const [first] = list;
            if (!first) {
              return (
                <Notice title="You have no active property yet. Bookings can be recorded once a property is approved." />
              );
            }
            const last = list.find(({ id }) => id === lastHotelId);
            return (
              <>
                {lastHotelId && !last && (
                  <Notice
                    tone="warning"
                    title="The property you came from takes no bookings now"
                    message={
                      list.length > 1 ? 'Check which one is chosen below.' : `This one is for ${first.name}.`
                    }
                  />
                )}
                <OfflineBookingForm
                  key={formNumber}
                  mode="hotelier"
                  hotels={list}
                  firstHotelId={last?.id}
                  refresh={() => cache.invalidateQueries({ queryKey: ['hotelier'] })}
                  onCreated={(created, hotelId) => {
                    setResult(created);
                    setLastHotelId(hotelId);
                  }}
                />
              </>
            );
          }}
        </Loaded>
      )}
    </OpsScreen>
  );
}

function Recorded({ result, onAnother }: { result: OfflineResult; onAnother: () => void }) {
  const router = useRouter();
  const { booking, linkedBookings } = result;
  const open = (id: string) => router.replace({ pathname: '/(hotelier)/bookings/[id]', params: { id } });
  const total = money(resultTotal(result), booking.currency);
  return (
    <RecordedCard
      result={result}
      text={`Confirmed · total ${total}. It is in your bookings, inventory and the front desk arrivals for its check-in date.`}
    >
      {linkedBookings.map(({ id, bookingReference, room, roomType, totalAmount, currency }) => (
        <Button
          key={id}
          title={`${bookingReference} · ${room.roomType || roomType || 'Room'} · ${money(totalAmount, currency)}`}
          variant="outline"
          onPress={() => open(id)}
        />
      ))}
      {linkedBookings.length === 0 && <Button title="View booking" onPress={() => open(booking.id)} />}
      <Button title="Record another" variant="outline" onPress={onAnother} />
    </RecordedCard>
  );
}
