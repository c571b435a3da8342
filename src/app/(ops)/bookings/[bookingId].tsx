import { useRouter } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import { amountOf } from '@/core/domain/amount';
import { isUuid } from '@/core/domain/uuid';
import { dayAndTime, label, money, shortDate } from '@/core/format/display';
import { counted } from '@/core/format/words';
import { useRouteTexts } from '@/core/navigation/use-route-texts';
import { Loaded, refreshFailure } from '@/core/query/loaded';
import { useCurrentQuery } from '@/core/query/use-current-query';
import { usePull } from '@/core/query/use-pull';
import { Card } from '@/core/ui/cards/card';
import { FactRow } from '@/core/ui/cards/fact-row';
import { Notice } from '@/core/ui/cards/notice';
import { Pill } from '@/core/ui/cards/pill';
import { RecordCard } from '@/core/ui/cards/record-card';
import { Section } from '@/core/ui/cards/section';
import { OpsScreen } from '@/core/ui/screen/ops-screen';
import { opsStyles } from '@/core/ui/screen/ops-styles';
import { THEME } from '@/core/ui/theme';
import { OpsGate } from '@/ops/core/ops-gate';
import { useOpenProperty } from '@/ops/core/ops-provider';
import { opsService } from '@/ops/core/ops-service';
import { partyLabel } from '@/ops/core/property-bookings-rules';
import type { DeskBooking } from '@/ops/core/records/desk-booking';
import { isOwed } from '@/ops/front-office/balance';
import { nameOf, payerLabel, roomsLabel, statusOf } from '@/ops/front-office/bookings/booking-rules';
import { roomPlace, stayTone } from '@/ops/front-office/desk/stay-rules';

const FAILED = 'Could not load the booking';

export default function BookingDetailScreen() {
  const { bookingId } = useRouteTexts();
  return (
    <OpsGate screen="bookings">
      {isUuid(bookingId) ? (
        <BookingDetail key={bookingId} bookingId={bookingId} />
      ) : (
        <OpsScreen title="Booking">
          <Notice tone="danger" title={FAILED} message="Booking not found" />
        </OpsScreen>
      )}
    </OpsGate>
  );
}

function BookingDetail({ bookingId }: { bookingId: string }) {
  const { propertyId, property, keyFor } = useOpenProperty();
  const query = useCurrentQuery({
    queryKey: keyFor('booking', bookingId),
    queryFn: () => opsService.propertyBooking(propertyId, bookingId),
  });
  return (
    <OpsScreen
      title={query.data?.reference || 'Booking'}
      subtitle={query.data?.guestName || property.name}
      notice={refreshFailure(query, FAILED)}
      {...usePull(query.refetch)}
    >
      <Loaded query={query} failed={FAILED} quiet>
        {(booking) => (
          <>
            <Stay booking={booking} />
            <Payment booking={booking} />
            <Guests booking={booking} />
            <Rooms booking={booking} />
          </>
        )}
      </Loaded>
    </OpsScreen>
  );
}

interface PartProps {
  booking: DeskBooking;
}

function Stay({ booking }: PartProps) {
  const { checkInDate, checkOutDate, nights, billing, confirmedAt, cancelledAt } = booking;
  const state = statusOf(booking.status);
  return (
    <>
      <View style={[opsStyles.wrap, styles.pills]}>
        <Pill text={state.label} tone={state.tone} />
        <Pill text={`${label(booking.source)}${booking.isAgentBooking ? ' (agent)' : ''}`} />
      </View>
      <Section title="Stay">
        <Card style={styles.card}>
          <FactRow label="Room type" value={roomsLabel(booking, '—')} />
          <FactRow
            label="Dates"
            value={`${shortDate(checkInDate)} → ${shortDate(checkOutDate)} (${counted(nights, 'night')})`}
          />
          <FactRow label="Guests" value={partyLabel(booking.adults, booking.children)} />
          <FactRow label="Meal plan" value={label(booking.mealPlan)} />
          {billing && <FactRow label="Room paid by" value={payerLabel(billing)} whole />}
          <FactRow label="Received" value={dayAndTime(booking.createdAt)} />
          {!!confirmedAt && <FactRow label="Confirmed" value={dayAndTime(confirmedAt)} />}
          {!!cancelledAt && <FactRow label="Cancelled" value={dayAndTime(cancelledAt)} />}
        </Card>
        {!!booking.cancellationReason && (
          <Notice tone="danger" title="Cancellation reason" message={booking.cancellationReason} />
        )}
        {!!booking.specialRequests && <Notice title="Special requests" message={booking.specialRequests} />}
      </Section>
    </>
  );
}

function Payment({ booking }: PartProps) {
  const { balance, currency } = booking;
  const status = <FactRow label="Status" value={label(booking.paymentStatus)} />;
  return (
    <Section title="Payment">
      <Card>
        {booking.isAgentBooking ? (
          <>
            <Text style={opsStyles.caption}>
              {booking.billing?.billTo === 'guest'
                ? 'Agent booking: the guest pays for the room at the hotel.'
                : 'Agent booking: the amount is settled with the travel agent.'}
            </Text>
            {status}
          </>
        ) : (
          <>
            <FactRow label="Option" value={label(booking.paymentOption)} />
            {status}
            <FactRow label="Total" value={money(booking.totalAmount, currency)} />
            <FactRow label="Paid" value={money(booking.amountPaid, currency)} />
            <FactRow
              label="Balance"
              value={money(amountOf(balance), currency)}
              tone={isOwed(balance) ? 'danger' : undefined}
              strong
            />
          </>
        )}
      </Card>
    </Section>
  );
}

function Guests({ booking: { guests } }: PartProps) {
  return (
    <Section title="Guests">
      {guests.length === 0 && <Notice title="No guest details recorded" />}
      {guests.map((guest, index) => (
        <RecordCard
          key={index}
          title={nameOf(guest)}
          right={index === 0 && <Text style={opsStyles.caption}>Lead guest</Text>}
        >
          {[guest.phone, guest.email].map(
            (contact) =>
              !!contact && (
                <Text key={contact} selectable style={opsStyles.line}>
                  {contact}
                </Text>
              ),
          )}
        </RecordCard>
      ))}
    </Section>
  );
}

function Rooms({ booking: { stays, status } }: PartProps) {
  const router = useRouter();
  const isOff = status === 'cancelled' || status === 'no_show';
  return (
    <Section title="Rooms">
      {stays.length === 0 && (
        <Notice
          title={isOff ? 'This booking has no active rooms' : 'Rooms appear here once the booking is live'}
        />
      )}
      {stays.map((stay) => (
        <RecordCard
          key={stay.id}
          title={`${roomPlace(stay.roomIndex)} · ${stay.categoryName}`}
          caption={[
            `${shortDate(stay.arrivalDate)} → ${shortDate(stay.departureDate)}`,
            stay.room ? `Room ${stay.room.number}` : 'Not assigned',
          ].join(' · ')}
          right={<Pill text={label(stay.status)} tone={stayTone(stay.status)} />}
          spokenLabel={`Open stay for ${roomPlace(stay.roomIndex).toLowerCase()}`}
          onPress={() =>
            router.navigate({ pathname: '/(ops)/front-desk/[stayId]', params: { stayId: stay.id } })
          }
        >
          <Text style={styles.link}>Open stay ›</Text>
        </RecordCard>
      ))}
    </Section>
  );
}

const styles = StyleSheet.create({
  pills: { marginTop: 0, marginBottom: THEME.spacing.md },
  card: { marginBottom: THEME.spacing.sm },
  link: { marginTop: 8, fontSize: 14, fontWeight: '600', color: THEME.colors.accentHover },
});
