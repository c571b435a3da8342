import { useRouter } from 'expo-router';
import { useState } from 'react';
import { parseRackPrefill, resultTotal, type OfflineResult } from '@/core/domain/bookings/offline-booking';
import { money, shortDate } from '@/core/format/display';
import { backOrAreaHome } from '@/core/navigation/back';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { Button } from '@/core/ui/button';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { useRefreshProperty } from '@/ops/core/use-refresh-property';
import { stayQuery } from '@/ops/front-office/desk/desk-queries';
import { stayAction } from '@/ops/front-office/desk/new-reservation-rules';
import { OfflineBookingForm } from '@/reservations/offline/offline-booking-form';
import { RecordedCard } from '@/reservations/offline/recorded-card';

export default function NewReservationScreen() {
  return (
    <OpsGate screen="new-reservation">
      <NewReservation />
    </OpsGate>
  );
}

/** A walk-in, a call, or the rooms chosen on the room rack. */
function NewReservation() {
  const { propertyId, property } = useOpenProperty();
  const refresh = useRefreshProperty();
  const rack = parseRackPrefill(useRouteTexts());
  const [result, setResult] = useState<OfflineResult | null>(null);
  const [formNumber, setFormNumber] = useState(0);
  // Only the first form of the visit: by the next one its rooms are taken.
  const prefill = formNumber === 0 ? rack : null;

  function recordAnother() {
    setResult(null);
    setFormNumber(formNumber + 1);
  }

  return (
    <OpsScreen title={prefill && !result ? 'Book from the rack' : 'New reservation'} subtitle={property.name}>
      {result ? (
        <Recorded result={result} isFromRack={!!rack} onAnother={recordAnother} />
      ) : (
        <OfflineBookingForm
          key={formNumber}
          mode="ops"
          propertyId={propertyId}
          prefill={prefill}
          refresh={refresh}
          onCreated={setResult}
        />
      )}
    </OpsScreen>
  );
}

interface RecordedProps {
  result: OfflineResult;
  isFromRack: boolean;
  onAnother: () => void;
}

function Recorded({ result, isFromRack, onAnother }: RecordedProps) {
  const router = useRouter();
  const { booking, stays } = result;
  const total = money(resultTotal(result), booking.currency);
  return (
    <RecordedCard
      result={result}
      text={`Confirmed · arrival ${shortDate(booking.checkInDate)} · total ${total}`}
    >
      {stays.map((stay) => (
        <StayButton key={stay.id} stay={stay} result={result} />
      ))}
      {isFromRack && (
        <Button title="Back to the room rack" variant="outline" onPress={() => backOrAreaHome(router)} />
      )}
      <Button title="Record another" variant="outline" onPress={onAnother} />
    </RecordedCard>
  );
}

function StayButton({ stay, result }: { stay: OfflineResult['stays'][number]; result: OfflineResult }) {
  const router = useRouter();
  const open = useOpenProperty();
  // As its own screen has read it last: whoever comes back from there may have checked the guest in.
  const { data: now } = useCurrentQuery({ ...stayQuery(open, stay.id), enabled: false });
  const { title, isDue } = stayAction(stay, result, open.context.businessDate, now);
  return (
    <Button
      title={title}
      variant={isDue ? 'primary' : 'outline'}
      onPress={() => router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: stay.id } })}
    />
  );
}
